#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/base/Long.h"
#include "engine/base/Ref.h"
#include "engine/base/geometry.h"

// The one mixed value: property maps, notification payloads, style attributes, list rows, stored
// objects. Reads convert and never fail; what is absent reads as 0, "" or not-a-number. Lists, maps
// and objects are shared: a copy of the value shows the same list.
//
//     Value row = Value::map({{"name", "Ann"}, {5095, 12}});
//     row["name"].text();     row[5095].integer();     row["age"].number();  // not-a-number
//     Value mail = Value::of(MailInfoData{...});  mail.as<MailInfoData>().title;

namespace engine {

class Value;

// A map's key: a whole number or a text. Numbers come before texts.
class Key {
public:
    Key(int32_t number) : key_(int64_t(number)) {}
    template <std::integral T> Key(T number) : key_(int64_t(number)) {}
    Key(std::string text) : key_(std::move(text)) {}
    Key(std::string_view text) : key_(std::string(text)) {}
    Key(const char* text) : key_(std::string(text)) {}

    bool isText() const { return key_.index() == 1; }
    int64_t number() const { return isText() ? 0 : std::get<0>(key_); }
    std::string text() const { return isText() ? std::get<1>(key_) : std::to_string(std::get<0>(key_)); }
    friend auto operator<=>(const Key&, const Key&) = default;

private:
    std::variant<int64_t, std::string> key_;
};

struct ValueList;
struct ValueMap;

// What a record remains when it is told anew: its id, or nothing. One whose id has another name has a function of this name
// beside it, as MailInfoData.h does.
template <class T> Value identityOf(const T& record);

// A plain record, held as an object.
struct Record : Object {
    virtual Value identity() const = 0;
};
template <class T> struct Boxed : Record {
    explicit Boxed(T value) : value(std::move(value)) {}
    Value identity() const override;
    T value;
};

class Value {
public:
    enum class Kind { none, flag, integer, real, text, id, rect, list, map, object };

    // None of these is inline: a variant of ten kinds would be compiled again for every screen.
    Value();
    Value(const Value&);
    Value(Value&&) noexcept;
    Value& operator=(const Value&);
    Value& operator=(Value&&) noexcept;
    ~Value();

    Value(std::nullptr_t) : Value() {}
    Value(bool flag);
    Value(int32_t number);
    Value(uint32_t number) : Value(double(number)) {}
    Value(double number);
    template <std::integral T>
    requires(sizeof(T) == 8) Value(T number) : Value(double(number)) {}
    Value(const char* text);
    Value(std::string_view text);
    Value(std::string text);
    Value(Long id);
    Value(Rect rect);
    Value(Ref<Object> object);
    template <class T> Value(const Ref<T>& object) : Value(Ref<Object>(object)) {}
    template <class T, class = std::enable_if_t<std::is_base_of_v<Object, T>>> Value(T* object) : Value(Ref<T>(object)) {}

    static Value list(std::vector<Value> items = {});
    static Value map(std::map<Key, Value> entries = {});
    template <class T> static Value of(T record) { return Value(Ref<Boxed<T>>(new Boxed<T>(std::move(record)))); }

    template <class T> static Value from(T&& any)  // as it is where a value can hold it, else by of()
    {
        if constexpr (std::is_convertible_v<T, Value>)
            return Value(std::forward<T>(any));
        else
            return of(std::forward<T>(any));
    }

    Kind kind() const { return Kind(value_.index()); }
    bool isNone() const { return kind() == Kind::none; }

    bool flag() const;         // false for none, 0, not-a-number and ""
    int32_t integer() const;   // by the number rules
    double number() const;     // none is not-a-number
    std::string text() const;  // none is ""
    Long id() const;
    Rect rect() const;

    // Lists and maps. Reading what is not there gives none; writing makes it, also out of none.
    size_t size() const;
    Value operator[](const Key& key) const;
    void set(const Key& key, Value value);
    void push(Value value);
    void erase(const Key& key);
    const std::vector<Value>& items() const;      // empty for what is no list
    const std::map<Key, Value>& entries() const;  // empty for what is no map

    // The object or record inside: is() gives null, as() throws when it is another one.
    template <class T> T* is() const
    {
        if constexpr (std::is_base_of_v<Object, T>) {
            return dynamic_cast<T*>(object());
        } else {
            auto* box = dynamic_cast<Boxed<T>*>(object());
            return box ? &box->value : nullptr;
        }
    }
    template <class T> T& as() const
    {
        if (T* found = is<T>()) return *found;
        throwMismatch(typeid(T));
    }

    // Same kind and content; numbers by value, shared things by identity.
    friend bool operator==(const Value& a, const Value& b);

    // Equal, or the same record told anew. A record without an identity can't be told from another of its kind.
    bool isStill(const Value& other) const;

private:
    Object* object() const;
    [[noreturn]] void throwMismatch(const std::type_info& wanted) const;

    std::variant<std::monostate, bool, int32_t, double, std::string, Long, Rect, Ref<ValueList>, Ref<ValueMap>, Ref<Object>>
        value_;
};

template <class T> Value identityOf(const T& record)
{
    if constexpr (requires { Value(record.id); })
        return record.id;
    else
        return {};
}

template <class T> Value Boxed<T>::identity() const { return identityOf(value); }

struct ValueList : Object {
    std::vector<Value> items;
};
struct ValueMap : Object {
    std::map<Key, Value> entries;
};

}  // namespace engine
