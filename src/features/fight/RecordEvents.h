#pragma once
#include "core/names.h"
#include "features/fight/recordKeys.h"

// What happened in a battle, written down as JSON while it happens. Nobody could store or read more
// than a few megabytes of it, so it ends there.
class RecordEvents {
public:
    static constexpr size_t maxBytes = 7u << 20;

    void write(int32_t wave, int32_t f, int32_t a1, const std::vector<Value>& a2);
    size_t size() const { return events_.size(); }
    RecordEvents shownOnly() const;  // without what a replay never shows

    // The first so many events: null, then the list of each wave.
    std::string text(size_t count) const;

private:
    struct Event {
        int32_t wave;
        uint32_t from, length;  // in the text
        bool isShown;
    };

    std::string text_;
    std::vector<Event> events_;
};
