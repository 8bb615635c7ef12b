#pragma once
#include <algorithm>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/guard.h"

namespace engine {

// An ordered list of callbacks that may change while it is being called: what is removed is not
// called any more, what is added is first called the next time.
template <class... Args> class Signal {
public:
    using Function = Callback<void(Args...)>;

    void add(Function function)
    {
        if (function && !has(function)) list_.push_back(std::move(function));
    }
    void remove(const Function& function)
    {
        auto found = std::find(list_.begin(), list_.end(), function);
        if (found == list_.end()) return;
        if (calling_)
            *found = nullptr;
        else
            list_.erase(found);
    }
    void clear()
    {
        if (calling_)
            std::fill(list_.begin(), list_.end(), Function());
        else
            list_.clear();
    }
    bool has(const Function& function) const { return std::find(list_.begin(), list_.end(), function) != list_.end(); }
    bool empty() const
    {
        return std::none_of(list_.begin(), list_.end(), [](const Function& one) { return bool(one); });
    }

    void operator()(Args... args)
    {
        Calling calling(*this);
        for (size_t i = 0, count = list_.size(); i < count; ++i) list_[i](args...);
    }
    // Each callee in its own guard: how the loop and the window call.
    void guarded(const char* title, Args... args)
    {
        Calling calling(*this);
        for (size_t i = 0, count = list_.size(); i < count; ++i) guard(title, [&] { list_[i](args...); });
    }
    // As notifications go.
    void newestFirst(Args... args)
    {
        Calling calling(*this);
        for (size_t i = list_.size(); i-- > 0;) list_[i](args...);
    }

private:
    struct Calling {
        explicit Calling(Signal& signal) : signal(signal) { ++signal.calling_; }
        ~Calling()
        {
            if (--signal.calling_ == 0) std::erase_if(signal.list_, [](const Function& one) { return !one; });
        }
        Signal& signal;
    };

    std::vector<Function> list_;
    int calling_ = 0;
};

}  // namespace engine
