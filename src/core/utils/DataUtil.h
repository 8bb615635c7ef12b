#pragma once
#include <vector>

#include "core/names.h"

namespace DataUtil {

// The rows of a grid, each a list of up to perRow items. A header (CellStyleData) is a row by itself.
std::vector<Value> getDoubleDimensionalArr(const std::vector<Value>& list, size_t perRow);

}  // namespace DataUtil
