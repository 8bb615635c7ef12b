#pragma once
#include <stdexcept>
#include <type_traits>
#include <utility>

// Counted objects of the one thread. An object lives as long as somebody holds a Ref to it;
// what only looks at it holds a WeakRef, or a Callback bound to it, which go quiet when it ends.

namespace engine {

struct EmptyReference : std::runtime_error {
    EmptyReference() : std::runtime_error("empty reference") {}
};

class Counted {
    template <class T> friend class Ref;
    int holders_ = 0;
};

template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object)
    {
        if (object_) ++object_->holders_;
    }
    Ref(const Ref& other) : Ref(other.object_) {}
    Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>> Ref(const Ref<U>& other)
        : Ref(static_cast<T*>(other.get()))
    {}
    Ref& operator=(Ref other) noexcept
    {
        std::swap(object_, other.object_);
        return *this;
    }
    ~Ref()
    {
        if (T* object = std::exchange(object_, nullptr); object && --object->holders_ == 0) delete object;
    }

    // An empty reference throws: it ends the handler that touched it, and nothing else.
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!object_) throw EmptyReference();
        return *object_;
    }
    T* get() const { return object_; }
    explicit operator bool() const { return object_ != nullptr; }

    // Keeps an object alive through a call that may drop its last Ref. Empty when it has none: then it is somebody's member
    // or local variable, and a Ref would delete it.
    static Ref during(T* object) { return object && object->holders_ > 0 ? object : nullptr; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.object_ == b.object_; }
    friend bool operator==(const Ref& a, const T* b) { return a.object_ == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a.object_; }

private:
    T* object_ = nullptr;
};

class Object;

// By this its WeakRefs and callbacks know whether an object still lives. Made for the first of them.
struct Life : Counted {
    explicit Life(Object* object) : object(object) {}
    Object* object;  // null when it has ended
};

class Object : public Counted {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() { endLife(); }

    // Called once by make(), when the whole object stands and its overridden functions can be called.
    virtual void init() {}

    const Ref<Life>& life() const
    {
        if (!life_) life_ = new Life(lifeEnded_ ? nullptr : const_cast<Object*>(this));
        return life_;
    }
    bool lifeEnded() const { return lifeEnded_; }

protected:
    // From here on no callback reaches this object, though its memory stays while somebody holds it.
    void endLife()
    {
        lifeEnded_ = true;
        if (life_) life_->object = nullptr;
    }

private:
    mutable Ref<Life> life_;
    bool lifeEnded_ = false;
};

// Looks at an object without keeping it; get() is null once the object has ended.
template <class T> class WeakRef {
public:
    WeakRef() = default;
    WeakRef(T* object) : object_(object)
    {
        if (object) life_ = object->life();
    }
    WeakRef(const Ref<T>& object) : WeakRef(object.get()) {}

    T* get() const { return life_ && life_->object ? object_ : nullptr; }
    T* operator->() const
    {
        if (T* object = get()) return object;
        throw EmptyReference();
    }
    explicit operator bool() const { return get() != nullptr; }

private:
    T* object_ = nullptr;
    Ref<Life> life_;
};

// Builds an object, then runs its init(), which may be protected.
template <class T, class... Args> Ref<T> make(Args&&... args)
{
    Ref<T> object(new T(std::forward<Args>(args)...));
    static_cast<Object&>(*object).init();
    return object;
}

template <class To, class From> Ref<To> cast(const Ref<From>& object) { return Ref<To>(dynamic_cast<To*>(object.get())); }

}  // namespace engine
