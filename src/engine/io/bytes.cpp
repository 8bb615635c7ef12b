/*
 * Turns numbers, texts and raw bytes into big-endian fields and back, and packs bytes with zlib.
 * Reads go through Reader::raw(), where the bounds are checked, and writes end in Writer's
 * number() or raw(), which append to its one buffer. Floats travel as their bit patterns.
 */
#include "engine/io/bytes.h"

#include <zlib.h>

#include <array>
#include <bit>

namespace engine {

float Reader::f32() { return std::bit_cast<float>(u32()); }
double Reader::f64() { return std::bit_cast<double>(number<uint64_t>()); }
std::string Reader::text() { return std::string(asText(raw(u16()))); }

// Highest byte first: 0x1234 in 2 bytes is shifted by 8 for 0x12, then by 0 for 0x34.
Writer& Writer::number(uint64_t value, size_t size)
{
    while (size-- > 0) bytes_.push_back(uint8_t(value >> (8 * size)));
    return *this;
}

Writer& Writer::f32(float value) { return u32(std::bit_cast<uint32_t>(value)); }
Writer& Writer::f64(double value) { return number(std::bit_cast<uint64_t>(value), 8); }

Writer& Writer::text(std::string_view value)
{
    // Checked before anything is written, so a throw leaves the Writer as it was.
    if (value.size() > 0xFFFF)
        throw std::length_error("a text of " + std::to_string(value.size()) + " bytes is too long to send");
    return u16(uint16_t(value.size())).raw(asBytes(value));
}

Writer& Writer::raw(std::span<const uint8_t> value)
{
    bytes_.insert(bytes_.end(), value.begin(), value.end());
    return *this;
}

Bytes deflate(std::span<const uint8_t> bytes, int level)
{
    // The worst case for this input; compress2() then sets size to what it used.
    uLongf size = compressBound(bytes.size());
    Bytes out(size);
    if (compress2(out.data(), &size, bytes.data(), bytes.size(), level) != Z_OK) throw std::runtime_error("deflate failed");
    out.resize(size);
    return out;
}

Bytes inflate(std::span<const uint8_t> bytes, size_t cap)
{
    z_stream stream{};
    if (inflateInit(&stream) != Z_OK) throw std::bad_alloc();
    stream.next_in = const_cast<Bytef*>(bytes.data());
    stream.avail_in = uInt(bytes.size());
    Bytes out;
    out.reserve(std::min(cap, bytes.size() * 24));  // as much as flat pictures need: growing would copy megabytes
    std::array<uint8_t, 1 << 15> piece;
    int state = Z_OK;
    // Cut input ends the loop too, as zlib reports Z_BUF_ERROR when it can get no further. The
    // output can pass the cap by at most one piece.
    while (state == Z_OK && out.size() <= cap) {
        stream.next_out = piece.data();
        stream.avail_out = piece.size();
        state = ::inflate(&stream, Z_NO_FLUSH);
        out.insert(out.end(), piece.begin(), piece.end() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (out.size() > cap) throw InflateError("inflated data is too large", std::move(out));
    if (state != Z_STREAM_END) throw InflateError("damaged or cut zlib data", std::move(out));
    return out;
}

}  // namespace engine
