#include "features/arena/ArenaRecordInfoData.h"

#include <charconv>

// A company's name may hold commas, so the ids are counted from the end.
ArenaRecordInfoData::Names ArenaRecordInfoData::names() const
{
    const size_t first = name.find(','), last = name.rfind(',');
    if (first == std::string::npos) return {name, {}};
    const size_t begin = first == last ? first : name.rfind(',', last - 1);
    const char* end = name.data() + (first == last ? name.size() : last);
    uint64_t id = 0;
    const bool isNumber = std::from_chars(name.data() + begin + 1, end, id).ptr == end;
    return {name.substr(0, begin), Long(isNumber ? id : 0)};
}
