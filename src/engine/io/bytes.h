#pragma once
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Long.h"

namespace engine {

using Bytes = std::vector<uint8_t>;

// Reads big-endian fields and never past its end: from the first read that finds too little,
// everything reads as 0 or empty, and failed() says so.
class Reader {
public:
    explicit Reader(std::span<const uint8_t> bytes) : bytes_(bytes) {}
    explicit Reader(Bytes&&) = delete;  // it would read what is gone

    uint8_t u8() { return number<uint8_t>(); }
    uint16_t u16() { return number<uint16_t>(); }
    uint32_t u32() { return number<uint32_t>(); }
    int8_t s8() { return int8_t(u8()); }
    int16_t s16() { return int16_t(u16()); }
    int32_t s32() { return int32_t(u32()); }
    float f32();
    double f64();
    Long id()
    {
        uint32_t high = u32();
        return Long(high, u32());
    }
    std::string text();  // a 16-bit count of bytes, then UTF-8
    std::span<const uint8_t> raw(size_t count)
    {
        if (count > left()) failed_ = true;
        if (failed_) return {};
        position_ += count;
        return bytes_.subspan(position_ - count, count);
    }

    size_t position() const { return position_; }
    size_t left() const { return failed_ ? 0 : bytes_.size() - position_; }
    bool failed() const { return failed_; }
    void fail() { failed_ = true; }

private:
    template <class Number> Number number()
    {
        const uint8_t* at = raw(sizeof(Number)).data();
        Number value = 0;
        for (size_t i = 0; at && i < sizeof value; ++i) value = Number(value << 8 | at[i]);
        return value;
    }

    std::span<const uint8_t> bytes_;
    size_t position_ = 0;
    bool failed_ = false;
};

// Appends big-endian fields.
class Writer {
public:
    Writer& u8(uint8_t value) { return number(value, 1); }
    Writer& u16(uint16_t value) { return number(value, 2); }
    Writer& u32(uint32_t value) { return number(value, 4); }
    Writer& s8(int8_t value) { return u8(uint8_t(value)); }
    Writer& s16(int16_t value) { return u16(uint16_t(value)); }
    Writer& s32(int32_t value) { return u32(uint32_t(value)); }
    Writer& f32(float value);
    Writer& f64(double value);
    Writer& id(Long value) { return u32(value.high()).u32(value.low()); }
    Writer& text(std::string_view value);  // throws std::length_error beyond 65,535 bytes
    Writer& raw(std::span<const uint8_t> value);

    const Bytes& bytes() const { return bytes_; }
    Bytes take() { return std::move(bytes_); }
    void clear() { bytes_.clear(); }
    size_t size() const { return bytes_.size(); }

private:
    Writer& number(uint64_t value, size_t size);

    Bytes bytes_;
};

// zlib. Inflating stops at the cap: small bytes can unpack to anything.
struct InflateError : std::runtime_error {
    InflateError(const char* why, Bytes soFar) : std::runtime_error(why), soFar(std::move(soFar)) {}
    Bytes soFar;
};
Bytes deflate(std::span<const uint8_t> bytes, int level = 6);
Bytes inflate(std::span<const uint8_t> bytes, size_t cap = 64u << 20);  // throws InflateError

inline std::span<const uint8_t> asBytes(std::string_view text)
{
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}
inline std::string_view asText(std::span<const uint8_t> bytes)
{
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

}  // namespace engine
