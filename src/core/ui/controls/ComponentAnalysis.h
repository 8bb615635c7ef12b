#pragma once
#include <string>

#include "core/ui/controls/Component.h"

struct Style;

// Makes the component of a layout element's kind.
namespace ComponentAnalysis {

Ref<Component> getComponentByName(std::string_view kind);  // empty for a kind that makes nothing
Ref<Component> GetComponent(const Style& style);           // with its style applied

}  // namespace ComponentAnalysis
