#pragma once
#include <functional>

#include "core/names.h"

// What is not part of this program but of a phone's package: the publisher's SDK, the analytics service. Each is an
// extension with an id, whose functions are called by name. Empty: there are none.
inline std::function<Value(const std::string& extension, const std::string& function, const std::vector<Value>& arguments)>
    callExtension;
