#pragma once
#include "core/res/Style.h"

// A style's attributes as controls read them: missing or empty is absent.
namespace attributes {

inline std::string text(const Style& style, std::string_view name, std::string fallback = "")
{
    std::string value = style[name].text();
    return value.empty() ? fallback : value;
}

inline double number(const Style& style, std::string_view name, double fallback = 0)
{
    return text(style, name).empty() ? fallback : style[name].number();
}

inline uint32_t color(const Style& style, std::string_view name, uint32_t fallback)
{
    return uint32_t(toInt(number(style, name, fallback)));
}

// "true" and "1" are on.
inline bool flag(const Style& style, std::string_view name) { return text(style, name) == "true" || text(style, name) == "1"; }

inline Rect rect(const Style& style, std::string_view name, Rect fallback = {})
{
    return style[name].kind() == Value::Kind::rect ? style[name].rect() : fallback;
}

}  // namespace attributes
