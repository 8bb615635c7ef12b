#pragma once
#include <vector>

#include "core/names.h"

namespace DataUtil {

template <class Record> Value listOf(const std::vector<Record>& records)  // of copies
{
    Value list = Value::list();
    for (const Record& record : records) list.push(Value::from(record));
    return list;
}

// The rows of a grid, each a list of up to perRow items. A header (CellStyleData) is a row by itself.
std::vector<Value> getDoubleDimensionalArr(const std::vector<Value>& list, size_t perRow);

}  // namespace DataUtil
