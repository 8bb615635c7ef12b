#pragma once
#include "core/names.h"

// One-shot timeouts of a battle, in the order in which they were set. One that is set while they run
// counts the running step already.
class Timeouts {
public:
    int32_t set(double ms, Callback<void()> callback)
    {
        list_.push_back({++last_, ms, std::move(callback)});
        return last_;
    }
    void clear(int32_t handle)
    {
        for (Timeout& one : list_) {
            if (one.handle == handle) one.callback = nullptr;
        }
    }
    void advance(double ms)
    {
        for (size_t i = 0; i < list_.size(); ++i) {
            list_[i].left -= ms;
            if (!(list_[i].left > 0)) std::exchange(list_[i].callback, nullptr)();
        }
        std::erase_if(list_, [](const Timeout& one) { return !one.callback; });
    }
    size_t size() const { return list_.size(); }

private:
    struct Timeout {
        int32_t handle;
        double left;
        Callback<void()> callback;
    };
    std::vector<Timeout> list_;
    int32_t last_ = 0;
};
