/*
 * Breaks a flat list into grid rows.
 */
#include "core/utils/DataUtil.h"

#include "core/ui/controls/BaseCell.h"

std::vector<Value> DataUtil::getDoubleDimensionalArr(const std::vector<Value>& list, size_t perRow)
{
    std::vector<Value> rows;
    size_t room = 0;  // in the last row
    for (const Value& item : list) {
        if (item.is<CellStyleData>()) {
            rows.push_back(item);
            room = 0;
            continue;
        }
        if (room == 0) rows.push_back(Value::list());
        rows.back().push(item);
        // With perRow 3, a b c d, a header and e become [a b c], [d], the header, [e]. perRow must
        // be at least 1, as 0 would wrap round.
        room = (room == 0 ? perRow : room) - 1;
    }
    return rows;
}
