/*
 * Keeps finished objects by reference and hands back the one that was put in last.
 */
#pragma once
#include <algorithm>
#include <vector>

#include "engine/base/Ref.h"

// Objects that wait to be used again.
template <class T> class Recycler {
public:
    void push(const engine::Ref<T>& object)
    {
        // An object already waiting is not added twice, or two calls of get() would give the same
        // one to two users.
        if (object && std::find(waiting_.begin(), waiting_.end(), object) == waiting_.end()) waiting_.push_back(object);
    }
    engine::Ref<T> get()  // null when none waits
    {
        if (waiting_.empty()) return {};
        engine::Ref<T> object = std::move(waiting_.back());
        waiting_.pop_back();
        return object;
    }
    void reset() { waiting_.clear(); }

private:
    std::vector<engine::Ref<T>> waiting_;
};
