#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

// A 64-bit value of the server: an id, or a point in time in milliseconds. Never calculated with.
class Long {
public:
    constexpr Long() = default;
    constexpr explicit Long(uint64_t bits) : bits_(bits) {}
    constexpr Long(uint32_t high, uint32_t low) : bits_(uint64_t(high) << 32 | low) {}

    constexpr uint32_t high() const { return uint32_t(bits_ >> 32); }
    constexpr uint32_t low() const { return uint32_t(bits_); }
    constexpr uint64_t bits() const { return bits_; }
    constexpr bool isZero() const { return bits_ == 0; }

    std::string toString16() const;  // 16 lowercase hex digits: the key form of an id
    double toNumber() const { return double(bits_); }
    constexpr bool isEqual(const Long& other) const { return bits_ == other.bits_; }

    // Whether both are the same real id: 0 is nobody's.
    static constexpr bool compare(const Long& a, const Long& b) { return !a.isZero() && a.bits_ == b.bits_; }
    static Long numberToLong(double number);
    static Long hexToLong(std::string_view hex);

    friend constexpr auto operator<=>(const Long&, const Long&) = default;

private:
    uint64_t bits_ = 0;
};

}  // namespace engine

template <> struct std::hash<engine::Long> {
    size_t operator()(const engine::Long& value) const noexcept { return std::hash<uint64_t>()(value.bits()); }
};
