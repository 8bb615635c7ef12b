#pragma once
#include <algorithm>
#include <vector>

#include "core/names.h"

// Timeouts and intervals of a time that somebody drives: display frames for what is watched, fixed steps
// for what is only calculated. They run in the order in which they were set, each in its own guard. One
// that is set while they run counts the running step already; an interval that fell behind runs once.
class TimeUints {
public:
    int32_t set(double ms, Callback<void()> callback) { return add({next_, ms, 0, false, std::move(callback)}); }
    int32_t every(double ms, Callback<void()> callback) { return add({next_, ms, ms, true, std::move(callback)}); }
    bool clear(int32_t handle)
    {
        for (TimeUint& one : list_) {
            if (one.id == handle && one.callback) return one.callback = nullptr, true;
        }
        return false;
    }
    void clearAll()
    {
        for (TimeUint& one : list_) one.callback = nullptr;
        next_ = 0;
    }
    bool empty() const { return size() == 0; }
    size_t size() const
    {
        return size_t(std::count_if(list_.begin(), list_.end(), [](const TimeUint& one) { return bool(one.callback); }));
    }

    void advance(double ms)
    {
        for (size_t i = 0; i < list_.size(); ++i) {
            TimeUint& one = list_[i];
            one.dur -= ms;
            if (one.dur > 0) continue;
            one.dur = one.baseDur;
            Callback<void()> callback = one.isInterval ? one.callback : std::exchange(one.callback, nullptr);
            guard("timeout", callback);
        }
        std::erase_if(list_, [](const TimeUint& one) { return !one.callback; });
    }

private:
    struct TimeUint {
        int32_t id;
        double dur, baseDur;  // ms that are left, and that an interval starts again with
        bool isInterval;
        Callback<void()> callback;  // none: it is over
    };
    int32_t add(TimeUint one)
    {
        list_.push_back(std::move(one));
        return next_++;
    }

    std::vector<TimeUint> list_;
    int32_t next_ = 0;
};
