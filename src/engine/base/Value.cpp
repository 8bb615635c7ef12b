#include "engine/base/Value.h"

#include <cxxabi.h>

#include <memory>

#include "engine/base/numbers.h"

namespace engine {
namespace {

std::string nameOf(const std::type_info& type)
{
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : type.name();
}

}  // namespace

Value::Value() = default;
Value::Value(const Value&) = default;
Value::Value(Value&&) noexcept = default;
Value& Value::operator=(const Value&) = default;
Value& Value::operator=(Value&&) noexcept = default;
Value::~Value() = default;

Value::Value(bool flag) : value_(flag) {}
Value::Value(int32_t number) : value_(number) {}
Value::Value(double number) : value_(number) {}
Value::Value(const char* text) : value_(std::string(text)) {}
Value::Value(std::string_view text) : value_(std::string(text)) {}
Value::Value(std::string text) : value_(std::move(text)) {}
Value::Value(Long id) : value_(id) {}
Value::Value(Rect rect) : value_(rect) {}
Value::Value(Ref<Object> object)
{
    if (object) value_ = std::move(object);
}

Object* Value::object() const { return kind() == Kind::object ? std::get<Ref<Object>>(value_).get() : nullptr; }

void Value::throwMismatch(const std::type_info& wanted) const
{
    static constexpr const char* kinds[] = {"nothing", "a flag",      "a number", "a number", "a text",
                                            "an id",   "a rectangle", "a list",   "a map"};
    const Object* held = object();
    throw std::runtime_error("a value holds " + (held ? nameOf(typeid(*held)) : kinds[int(kind())]) + ", not " + nameOf(wanted));
}

Value Value::list(std::vector<Value> items)
{
    Value value;
    auto list = make<ValueList>();
    list->items = std::move(items);
    value.value_ = list;
    return value;
}

Value Value::map(std::map<Key, Value> entries)
{
    Value value;
    auto map = make<ValueMap>();
    map->entries = std::move(entries);
    value.value_ = map;
    return value;
}

bool Value::flag() const
{
    switch (kind()) {
    case Kind::none: return false;
    case Kind::flag: return std::get<bool>(value_);
    case Kind::integer: return std::get<int32_t>(value_) != 0;
    case Kind::real: return number() != 0 && !std::isnan(number());
    case Kind::text: return !std::get<std::string>(value_).empty();
    default: return true;
    }
}

int32_t Value::integer() const { return kind() == Kind::integer ? std::get<int32_t>(value_) : toInt(number()); }

double Value::number() const
{
    switch (kind()) {
    case Kind::flag: return std::get<bool>(value_);
    case Kind::integer: return std::get<int32_t>(value_);
    case Kind::real: return std::get<double>(value_);
    case Kind::text: return toNumber(std::get<std::string>(value_));
    case Kind::id: return std::get<Long>(value_).toNumber();
    default: return NaN;
    }
}

std::string Value::text() const
{
    switch (kind()) {
    case Kind::flag: return std::get<bool>(value_) ? "true" : "false";
    case Kind::integer: return std::to_string(std::get<int32_t>(value_));
    case Kind::real: return toText(std::get<double>(value_));
    case Kind::text: return std::get<std::string>(value_);
    case Kind::id: return std::get<Long>(value_).toString16();
    default: return "";
    }
}

Long Value::id() const { return kind() == Kind::id ? std::get<Long>(value_) : Long::numberToLong(number()); }
Rect Value::rect() const { return kind() == Kind::rect ? std::get<Rect>(value_) : Rect(); }

size_t Value::size() const { return kind() == Kind::map ? entries().size() : items().size(); }

const std::vector<Value>& Value::items() const
{
    static const std::vector<Value> none;
    return kind() == Kind::list ? std::get<Ref<ValueList>>(value_)->items : none;
}

const std::map<Key, Value>& Value::entries() const
{
    static const std::map<Key, Value> none;
    return kind() == Kind::map ? std::get<Ref<ValueMap>>(value_)->entries : none;
}

Value Value::operator[](const Key& key) const
{
    if (kind() == Kind::list) {
        bool inside = !key.isText() && key.number() >= 0 && size_t(key.number()) < items().size();
        return inside ? items()[size_t(key.number())] : Value();
    }
    auto found = entries().find(key);
    return found == entries().end() ? Value() : found->second;
}

void Value::set(const Key& key, Value value)
{
    if (isNone()) *this = map();
    if (kind() == Kind::map) {
        std::get<Ref<ValueMap>>(value_)->entries[key] = std::move(value);
    } else if (kind() == Kind::list && !key.isText() && key.number() >= 0 && size_t(key.number()) < items().size()) {
        std::get<Ref<ValueList>>(value_)->items[size_t(key.number())] = std::move(value);
    }
}

void Value::push(Value value)
{
    if (isNone()) *this = list();
    if (kind() == Kind::list) std::get<Ref<ValueList>>(value_)->items.push_back(std::move(value));
}

void Value::erase(const Key& key)
{
    if (kind() == Kind::map) std::get<Ref<ValueMap>>(value_)->entries.erase(key);
    if (kind() != Kind::list || key.isText() || key.number() < 0 || size_t(key.number()) >= items().size()) return;
    auto& items = std::get<Ref<ValueList>>(value_)->items;
    items.erase(items.begin() + key.number());
}

bool operator==(const Value& a, const Value& b)
{
    bool numbers = (a.kind() == Value::Kind::integer || a.kind() == Value::Kind::real) &&
                   (b.kind() == Value::Kind::integer || b.kind() == Value::Kind::real);
    return numbers ? a.number() == b.number() : a.value_ == b.value_;
}

bool Value::isStill(const Value& other) const
{
    if (*this == other) return true;
    if (kind() == Kind::list) return std::ranges::equal(items(), other.items(), &Value::isStill);
    const Record *own = is<Record>(), *its = other.is<Record>();
    return own && its && typeid(*own) == typeid(*its) && own->identity() == its->identity();
}

}  // namespace engine
