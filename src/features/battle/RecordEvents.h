#pragma once
#include "core/names.h"
#include "features/battle/recordKeys.h"

// What happened in a battle, written down as JSON while it happens. Nobody could store or read more
// than a few megabytes of it, so it ends there.
class RecordEvents {
public:
    static constexpr size_t maxBytes = 7u << 20;

    void write(int32_t wave, int32_t f, int32_t a1, const std::vector<Value>& a2);
    size_t size() const { return ends_.size(); }

    // The first so many events: null, then the list of each wave.
    std::string text(size_t count) const;

private:
    std::string text_;                // every event with a comma behind it
    std::vector<uint32_t> ends_;      // where they end in it
    std::vector<size_t> waveStarts_;  // the first event of each wave
};
