#pragma once
#include <cstdint>

// What all screens share: colours, sizes, fonts and distances.
namespace UIConst {

inline constexpr uint32_t COLOR_WHITE = 0xFFFFFF;
inline constexpr uint32_t COLOR_GREEN = 0x29CC29;
inline constexpr uint32_t COLOR_BLUE = 0x297ACC;
inline constexpr uint32_t COLOR_PURPLE = 0xCC29CC;
inline constexpr uint32_t COLOR_ORANGE = 0xCC7A29;
inline constexpr uint32_t COLOR_GOLD = 0xCCB129;
inline constexpr uint32_t COLOR_RED = 0xCC2929;
inline constexpr uint32_t COLOR_BLACK = 0x000000;
inline constexpr uint32_t COLOR_BLACK_1 = 0x5F513F;
inline constexpr uint32_t COLOR_BLACK_2 = 0x796E5C;
inline constexpr uint32_t COLOR_BLACK_3 = 0x837963;

// From quality 0 to 6; any other is white.
constexpr uint32_t qualityColor(int32_t quality)
{
    constexpr uint32_t colors[] = {COLOR_WHITE, COLOR_GREEN, COLOR_BLUE, COLOR_PURPLE, COLOR_ORANGE, COLOR_GOLD, COLOR_RED};
    return quality >= 0 && quality < 7 ? colors[quality] : COLOR_WHITE;
}

inline constexpr char FONT_NAME[] = "Verdana";                                     // plain texts and inputs
inline constexpr char FONT_TONGTI[] = "tongti", FONT_TONGTI2[] = "tongti2";        // captions and titles
inline constexpr char FONT_HPP[] = "HPp", FONT_HPM[] = "HPm", FONT_ENP[] = "Enp";  // battle: health won, health lost, energy

inline constexpr char BUTTON_STYLE[] = "__Button", TEXT_STYLE[] = "__Text";  // of what has no layout of its own

inline constexpr double MASK_ALPHA = 0.6;      // of the dark sheet behind panels
inline constexpr double TOUCH_MOVE_DIS = 30;   // a finger that moved further makes no tap
inline constexpr double SLIDE_MOVE_DIS = 150;  // turns a page

}  // namespace UIConst
