/*
 * Keeps texts and Value trees on disk, each under its key. Texts are stored as bare bytes; a Value
 * goes through write() as a tree of kind bytes, each followed by its content, and read() rebuilds
 * it. The two must agree in order and widths, and because the bytes outlive the run, changing the
 * layout or the numbers of Value::Kind makes saved entries unreadable.
 */
#include "core/sys/LocalStore.h"

#include <stdexcept>

#include "engine/io/Store.h"

using namespace engine;

namespace {

// The key lies beside the folder, which clear() deletes.
Store store() { return {Path(Root::storage, "temp"), Path(Root::storage, "key")}; }

void write(Writer& out, const Value& value);
Value read(Reader& in);

// The length counts bytes, not characters, and comes first: "abc" is a 3 in four bytes, then three
// bytes of text.
void writeText(Writer& out, std::string_view text) { out.u32(uint32_t(text.size())).raw(asBytes(text)); }

std::string readText(Reader& in)
{
    uint32_t size = in.u32();
    return std::string(asText(in.raw(size)));
}

void write(Writer& out, const Value& value)
{
    using Kind = Value::Kind;
    out.u8(uint8_t(value.kind()));
    switch (value.kind()) {
    case Kind::flag: out.u8(value.flag()); break;
    case Kind::integer: out.s32(value.integer()); break;
    case Kind::real: out.f64(value.number()); break;
    case Kind::text: writeText(out, value.text()); break;
    case Kind::id: out.id(value.id()); break;
    case Kind::list:
        out.u32(uint32_t(value.size()));
        for (const Value& item : value.items()) write(out, item);
        break;
    case Kind::map:
        out.u32(uint32_t(value.size()));
        for (const auto& [key, entry] : value.entries()) {
            // A key is written as a Value of its own, with its kind. A numeric key 7 goes out as
            // 7.0, and read() turns it back into the integer 7.
            write(out, key.isText() ? Value(key.text()) : Value(double(key.number())));
            write(out, entry);
        }
        break;
    case Kind::none: break;
    case Kind::rect:
    case Kind::object: throw std::invalid_argument("the local store keeps no records, objects or rectangles");
    }
}

Value read(Reader& in)
{
    using Kind = Value::Kind;
    switch (Kind(in.u8())) {
    case Kind::flag: return in.u8() != 0;
    case Kind::integer: return in.s32();
    case Kind::real: return in.f64();
    case Kind::text: return readText(in);
    case Kind::id: return in.id();
    case Kind::list: {
        Value list = Value::list();
        // The count comes from the disk, so the loop also ends when the reader fails; a damaged
        // count could otherwise run to billions of rounds.
        for (uint32_t count = in.u32(); count > 0 && !in.failed(); --count) list.push(read(in));
        return list;
    }
    case Kind::map: {
        Value map = Value::map();
        for (uint32_t count = in.u32(); count > 0 && !in.failed(); --count) {
            // Read in a statement of its own, because the order in which a call evaluates its
            // arguments is not fixed and the key lies before its value.
            Value key = read(in);
            map.set(key.kind() == Kind::text ? Key(key.text()) : Key(int64_t(key.number())), read(in));
        }
        return map;
    }
    default: return {};
    }
}

}  // namespace

namespace LocalStore {

void setString(std::string_view key, std::string_view value) { store().set(key, asBytes(value)); }
std::string getString(std::string_view key) { return std::string(asText(store().get(key).value_or(Bytes()))); }

void setObject(std::string_view key, const Value& value)
{
    // The whole tree is encoded before the store is touched, so a value that makes write() throw
    // leaves the old entry in place.
    Writer out;
    write(out, value);
    store().set(key, out.bytes());
}

Value getObject(std::string_view key)
{
    auto bytes = store().get(key);
    if (!bytes) return {};
    Reader in(*bytes);
    return read(in);
}

void removeItem(std::string_view key) { store().remove(key); }
void clear() { store().clear(); }

}  // namespace LocalStore
