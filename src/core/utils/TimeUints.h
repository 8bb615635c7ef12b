#pragma once
#include <algorithm>
#include <vector>

#include "core/names.h"

// Timeouts and intervals of a time that somebody drives: display frames for what is watched, fixed steps for
// what is only calculated. They run in the order in which they were set, each in its own guard. One that is set
// while they run counts the running step already.
class TimeUints {
public:
    int32_t set(double ms, Callback<void()> callback) { return add(ms, false, std::move(callback)); }
    // At most once in a step; the time beyond its due point is dropped.
    int32_t setInterval(double ms, Callback<void()> callback) { return add(ms, true, std::move(callback)); }
    bool clear(int32_t handle)
    {
        auto found = std::find_if(list_.begin(), list_.end(), [&](const TimeUint& one) { return one.id == handle; });
        return found != list_.end() && std::exchange(found->callback, nullptr);
    }
    size_t size() const
    {
        return size_t(std::count_if(list_.begin(), list_.end(), [](const TimeUint& one) { return bool(one.callback); }));
    }

    void advance(double ms)
    {
        for (size_t i = 0; i < list_.size(); ++i) {
            list_[i].dur -= ms;
            if (list_[i].dur <= 0) guard("timeout", list_[i].fallDue());
        }
        std::erase_if(list_, [](const TimeUint& one) { return !one.callback; });
    }

private:
    struct TimeUint {
        int32_t id;
        bool repeats;
        double baseDur, dur;        // ms in all, and left
        Callback<void()> callback;  // none: it is over

        Callback<void()> fallDue()
        {
            dur = baseDur;
            return repeats ? callback : std::exchange(callback, nullptr);
        }
    };

    int32_t add(double ms, bool repeats, Callback<void()> callback)
    {
        list_.push_back({next_, repeats, ms, ms, std::move(callback)});
        return next_++;
    }

    std::vector<TimeUint> list_;
    int32_t next_ = 0;
};
