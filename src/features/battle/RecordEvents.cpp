/*
 * Appends the events of a battle to one JSON string and cuts it into a list for each wave on
 * demand. write notes where each event ends and which event opens a wave. text copies by these
 * offsets alone, so it can stop after a given number of events without parsing anything.
 */
#include "features/battle/RecordEvents.h"

#include <algorithm>

#include "engine/io/json.h"

void RecordEvents::write(int32_t wave, int32_t f, int32_t a1, const std::vector<Value>& a2)
{
    // Tested before writing, so the last event may reach past the limit. Later ones are dropped,
    // and size stands still.
    if (text_.size() > maxBytes) return;
    if (text_.empty()) text_.reserve(1 << 20);
    while (waveStarts_.size() < size_t(wave)) waveStarts_.push_back(ends_.size());
    text_ += "{\"f\":" + std::to_string(f) + ",\"a1\":" + std::to_string(a1) + ",\"a2\":[";
    for (const char* comma = ""; const Value& argument : a2) {
        text_ += std::exchange(comma, ",");
        engine::writeJson(text_, argument);
    }
    text_ += "]},";
    ends_.push_back(uint32_t(text_.size()));
}

// count may be at most size(), since ends_ is read at count - 1.
std::string RecordEvents::text(size_t count) const
{
    std::string all = "[null";
    for (size_t wave = 0; wave < waveStarts_.size(); ++wave) {
        size_t first = waveStarts_[wave], last = wave + 1 < waveStarts_.size() ? waveStarts_[wave + 1] : count;
        last = std::min(last, count);
        // The first wave gets its list even when count is 0; later waves that begin at or after
        // count are left out.
        if (first >= count && wave > 0) break;
        // An event begins where the one before it ends. With ends 10, 25 and 40, a wave of events
        // 1 and 2 runs from 10 to 40, and 29 bytes are copied: the comma behind the last event
        // stays out.
        size_t from = first == 0 ? 0 : ends_[first - 1], to = last == 0 ? 0 : ends_[last - 1];
        all += ",[";
        all.append(text_, from, to > from ? to - from - 1 : 0);
        all += ']';
    }
    return all + ']';
}
