#pragma once
#include <array>
#include <cstddef>
#include <cstring>
#include <memory>

#include "engine/base/Ref.h"

// A function with an identity. An object with its member function, or a free function, always makes
// the same callback, so that it can be recognised and removed; a lambda is a new one each time, so use
// it only where the subscription ends with its owner. A callback bound to an Object that has ended
// does nothing. One small type for notifications, frames, timers, events and answers.
//
//     Callback<void(int)> tick(this, &Clock::tick);
//     Callback<void(int)> flash(owner, [=] { lamp->alpha(1); });  // may take fewer arguments: none

namespace engine {

template <class Signature> class Callback;

template <class... Args> class Callback<void(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class Result, class... Taken> Callback(Result (*function)(Taken...))
    {
        if (!function) return;
        std::memcpy(method_.data(), &function, sizeof function);
        call_ = [](const Callback& self, Args... args) {
            Result (*target)(Taken...);
            std::memcpy(&target, self.method_.data(), sizeof target);
            if constexpr (std::is_invocable_v<decltype(target), Args...>)
                target(static_cast<Args>(args)...);
            else
                target();
        };
    }

    template <class T, class Base, class Result, class... Taken> Callback(T* object, Result (Base::*method)(Taken...))
    {
        bind<Result (Base::*)(Taken...)>(static_cast<Base*>(object), method);
    }
    template <class T, class Base, class Result, class... Taken> Callback(const Ref<T>& object, Result (Base::*method)(Taken...))
        : Callback(object.get(), method)
    {}

    template <
        class Function, class = std::enable_if_t<std::is_invocable_v<Function&, Args...> || std::is_invocable_v<Function&>>,
        class = std::enable_if_t<std::is_class_v<std::decay_t<Function>> && !std::is_same_v<std::decay_t<Function>, Callback>>>
    Callback(Function&& function)
    {
        using Held = std::decay_t<Function>;
        closure_ = std::make_shared<Held>(std::forward<Function>(function));
        object_ = closure_.get();
        call_ = [](const Callback& self, Args... args) {
            Held& target = *static_cast<Held*>(self.object_);
            if constexpr (std::is_invocable_v<Held&, Args...>)
                target(static_cast<Args>(args)...);
            else
                target();
        };
    }

    // A lambda that ends with its owner.
    template <class Function> Callback(const Object* owner, Function&& function) : Callback(std::forward<Function>(function))
    {
        life_ = owner->life();
    }

    void operator()(Args... args) const
    {
        if (!*this) return;
        // A call may put another callback in this one's place, move this one, or let go of the object.
        auto closure = closure_;
        auto object = Ref<Object>::during(life_ ? life_->object : nullptr);
        call_(*this, static_cast<Args>(args)...);
    }

    explicit operator bool() const { return call_ && (!life_ || life_->object); }

    // The life tells an object from an earlier one that stood at the same address.
    friend bool operator==(const Callback& a, const Callback& b)
    {
        return a.call_ == b.call_ && a.object_ == b.object_ && a.method_ == b.method_ && a.life_ == b.life_;
    }

private:
    template <class Method, class Base> void bind(Base* object, Method method)
    {
        static_assert(sizeof method <= sizeof method_);
        if (!object) return;
        object_ = const_cast<std::remove_const_t<Base>*>(object);
        std::memcpy(method_.data(), &method, sizeof method);
        if constexpr (std::is_base_of_v<Object, Base>) life_ = object->life();
        call_ = [](const Callback& self, Args... args) {
            Method target;
            std::memcpy(&target, self.method_.data(), sizeof target);
            Base* on = static_cast<Base*>(self.object_);
            if constexpr (std::is_invocable_v<Method, Base*, Args...>)
                (on->*target)(static_cast<Args>(args)...);
            else
                (on->*target)();
        };
    }

    void (*call_)(const Callback&, Args...) = nullptr;
    void* object_ = nullptr;
    std::array<std::byte, 2 * sizeof(void*)> method_{};
    Ref<Life> life_;  // of an Object
    std::shared_ptr<void> closure_;
};

}  // namespace engine
