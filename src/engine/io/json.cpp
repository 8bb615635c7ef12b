/*
 * Converts between JSON text and Value trees. For reading, nlohmann's parser calls a Builder with
 * the pieces it meets, so no second tree is built. The Builder keeps a stack of the open maps and
 * lists and puts a new value into the innermost one. A callback that returns false ends the parse,
 * and readJson() throws the message left in error. Writing walks the tree recursively and appends
 * to one string.
 */
#include "engine/io/json.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/base/numbers.h"
#include "engine/base/text16.h"

namespace engine {

namespace {

// Builds the Value while the text is being parsed.
struct Builder : nlohmann::json_sax<nlohmann::json> {
    static constexpr size_t maxDepth = 64;

    bool null() override { return add(Value()); }
    bool boolean(bool flag) override { return add(flag); }
    bool number_integer(int64_t number) override { return add(double(number)); }
    // Up to 2147483647 a number stays an integer; 2147483648 becomes a real. Numbers with a minus
    // sign come through number_integer() and are reals as well.
    bool number_unsigned(uint64_t number) override { return number <= INT32_MAX ? add(int32_t(number)) : add(double(number)); }
    bool number_float(double number, const std::string&) override { return add(number); }
    bool string(std::string& text) override { return add(std::move(text)); }
    bool binary(nlohmann::json::binary_t&) override { return false; }
    bool start_object(size_t) override { return open(Value::map()); }
    bool start_array(size_t) override { return open(Value::list()); }
    bool end_object() override { return close(); }
    bool end_array() override { return close(); }
    bool key(std::string& text) override
    {
        // Kept until the entry's value arrives, which may be a whole nested map with keys of its
        // own.
        keys.back() = std::move(text);
        return true;
    }
    bool parse_error(size_t position, const std::string&, const nlohmann::detail::exception&) override
    {
        error = "no JSON at byte " + std::to_string(position);
        return false;
    }

    bool add(Value value)
    {
        if (open_.empty())
            root = std::move(value);
        else if (open_.back().kind() == Value::Kind::map)
            open_.back().set(keys.back(), std::move(value));
        else
            open_.back().push(std::move(value));
        return true;
    }
    bool open(Value value)
    {
        // 64 levels may be open at once; the 65th opening bracket ends the parse.
        if (open_.size() == maxDepth) {
            error = "too many levels of JSON";
            return false;
        }
        // Goes into its parent while still empty and is filled through open_ afterwards, so copies
        // of a map or list must share their contents. This comes before the push, since add()
        // needs the parent and its key on top.
        add(value);
        open_.push_back(std::move(value));
        keys.emplace_back();
        return true;
    }
    bool close()
    {
        open_.pop_back();
        keys.pop_back();
        return true;
    }

    Value root;
    std::vector<Value> open_;
    std::vector<std::string> keys;
    std::string error;
};

void writeText(std::string& out, std::string_view text)
{
    out += '"';
    while (!text.empty()) {
        char32_t character = text16::next(text);
        if (character == '"' || character == '\\') {
            out += '\\';
            out += char(character);
        } else if (character < 0x20) {
            // For a newline, 10, the two digits are 0 and a: 10 >> 4 is 0, and 10 & 15 is 10.
            constexpr char digits[] = "0123456789abcdef";
            out += "\\u00";
            out += digits[character >> 4];
            out += digits[character & 15];
        } else {
            text16::append(out, character);
        }
    }
    out += '"';
}

}  // namespace

Value readJson(std::string_view text)
{
    Builder builder;
    // Anything but blanks after the value is an error too.
    if (!nlohmann::json::sax_parse(text, &builder)) throw JsonError(builder.error);
    return std::move(builder.root);
}

void writeJson(std::string& out, const Value& value)
{
    switch (value.kind()) {
    case Value::Kind::flag: out += value.flag() ? "true" : "false"; return;
    case Value::Kind::integer: out += std::to_string(value.integer()); return;
    case Value::Kind::real: out += std::isfinite(value.number()) ? toText(value.number()) : "null"; return;
    // An id is written as a string, and so reads back as text.
    case Value::Kind::text:
    case Value::Kind::id: return writeText(out, value.text());
    case Value::Kind::list:
        out += '[';
        // The first exchange gives "", the later ones a comma, so none stands before the first
        // item or after the last.
        for (const char* comma = ""; const Value& item : value.items()) {
            out += std::exchange(comma, ",");
            writeJson(out, item);
        }
        out += ']';
        return;
    case Value::Kind::map:
        out += '{';
        for (const char* comma = ""; const auto& [key, entry] : value.entries()) {
            out += std::exchange(comma, ",");
            writeText(out, key.text());
            out += ':';
            writeJson(out, entry);
        }
        out += '}';
        return;
    default: out += "null";
    }
}

}  // namespace engine
