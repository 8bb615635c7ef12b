#pragma once
#include <cstdint>
#include <string_view>

// The narrowest and the widest bordered tooltip.
namespace SizeConst {
inline constexpr int32_t TIPS_BORDER_MINWIDTH = 240, TIPS_BORDER_MAXWIDTH = 480;
}

namespace SizeUtils {

struct Size {
    int32_t width, height;
};

// About how large a text will be, before it is laid out.
Size getWidthAndHeight(int32_t fontSize, std::string_view text, int32_t minWidth, int32_t maxWidth);

}  // namespace SizeUtils
