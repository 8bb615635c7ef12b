/*
 * Appends the events of a battle to one JSON text and keeps the wave, offset and length of each
 * beside it. Later a selection or a first part of them is cut out of that text and set into one
 * list for each wave.
 */
#include "features/fight/RecordEvents.h"

#include <algorithm>
#include <span>

#include "engine/io/json.h"
#include "features/fight/BattleConst.h"

namespace {

// Only the attacker has energy bars.
bool showsInReplay(int32_t action, const std::vector<Value>& arguments)
{
    if (action != RecordKeys::ACTION_MP) return true;
    return BattleConst::isSlot(arguments[0].integer()) && arguments[1].number() != 0;
}

}  // namespace

void RecordEvents::write(int32_t wave, int32_t f, int32_t a1, const std::vector<Value>& a2)
{
    // Tested before the append, so the last event may end beyond maxBytes.
    if (text_.size() > maxBytes) return;
    if (text_.empty()) text_.reserve(1 << 20);
    const size_t from = text_.size();
    text_ += "{\"f\":" + std::to_string(f) + ",\"a1\":" + std::to_string(a1) + ",\"a2\":[";
    for (const Value& argument : a2) {
        if (&argument != a2.data()) text_ += ',';
        engine::writeJson(text_, argument);
    }
    text_ += "]}";
    events_.push_back({wave, uint32_t(from), uint32_t(text_.size() - from), showsInReplay(a1, a2)});
}

RecordEvents RecordEvents::shownOnly() const
{
    RecordEvents shown = *this;
    std::erase_if(shown.events_, [](const Event& event) { return !event.isShown; });
    return shown;
}

std::string RecordEvents::text(size_t count) const
{
    std::string all = "[null,[";
    int32_t wave = 1;
    for (const Event& event : std::span(events_).first(std::min(count, size()))) {
        // From wave 1 to wave 3 this writes "],[" twice, so wave 2 gets an empty list.
        for (; wave < event.wave; ++wave) all += "],[";
        if (all.back() != '[') all += ',';
        all.append(text_, event.from, event.length);
    }
    return all + "]]";
}
