#include "core/utils/DataUtil.h"

std::vector<Value> DataUtil::getDoubleDimensionalArr(const std::vector<Value>& list, size_t perRow)
{
    std::vector<Value> rows;
    for (const Value& item : list) {
        if (rows.empty() || rows.back().size() >= perRow) rows.push_back(Value::list());
        rows.back().push(item);
    }
    return rows;
}
