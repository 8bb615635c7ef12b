#pragma once
#include <algorithm>
#include <vector>

#include "core/names.h"

// Timeouts of a time that somebody drives: display frames for what is watched, fixed steps for what is only
// calculated. They run in the order in which they were set, each in its own guard. One that is set while
// they run counts the running step already.
class TimeUints {
public:
    int32_t set(double ms, Callback<void()> callback)
    {
        list_.push_back({next_, ms, std::move(callback)});
        return next_++;
    }
    bool clear(int32_t handle)
    {
        for (TimeUint& one : list_) {
            if (one.id == handle && one.callback) return one.callback = nullptr, true;
        }
        return false;
    }
    size_t size() const
    {
        return size_t(std::count_if(list_.begin(), list_.end(), [](const TimeUint& one) { return bool(one.callback); }));
    }

    void advance(double ms)
    {
        for (size_t i = 0; i < list_.size(); ++i) {
            list_[i].dur -= ms;
            if (list_[i].dur <= 0) guard("timeout", std::exchange(list_[i].callback, nullptr));
        }
        std::erase_if(list_, [](const TimeUint& one) { return !one.callback; });
    }

private:
    struct TimeUint {
        int32_t id;
        double dur;                 // ms that are left
        Callback<void()> callback;  // none: it is over
    };

    std::vector<TimeUint> list_;
    int32_t next_ = 0;
};
