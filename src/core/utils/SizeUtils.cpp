/*
 * Estimates how much room a text needs from its letter counts, without laying it out. The text is
 * split into lines, colour tags are taken out, and lines too long for the greatest width are
 * counted as several.
 */
#include "core/utils/SizeUtils.h"

#include <algorithm>
#include <cmath>

#include "core/sys/Global.h"
#include "core/utils/StringUtils.h"

namespace {

std::vector<std::string> splitLines(std::string text)
{
    // Other breaks count only when there is no "\n": "<br/>" if it occurs, else "\r".
    if (text.find('\n') == text.npos) text = StringUtils::repace(text, text.find("<br/>") == text.npos ? "\r" : "<br/>", "\n");
    return StringUtils::split(text, '\n');
}

// Coloured runs lose their tags; a line without such a run keeps what looks like one.
std::string withoutFonts(std::string line)
{
    const std::string_view end = "</font>";
    while (line.find(end) != line.npos) {
        size_t tag = line.find('<');
        line.erase(tag, line.find('>', tag) - tag + 1);
        if (size_t at = line.find(end); at != line.npos) line.erase(at, end.size());
    }
    return line;
}

}  // namespace

SizeUtils::Size SizeUtils::getWidthAndHeight(int32_t fontSize, std::string_view text, int32_t minWidth, int32_t maxWidth)
{
    int32_t letter = fontSize % 2 ? (fontSize - 1) / 2 : fontSize / 2 + 1;  // half as wide as a Chinese one
    std::vector<std::string> lines = splitLines(std::string(text));
    int32_t width = 0, count = text.empty() ? 0 : int32_t(lines.size());
    for (const std::string& line : lines) {
        int32_t letters = StringUtils::byteNums(withoutFonts(line));
        width = std::max(width, std::max(minWidth, std::min(maxWidth, letters * letter)));
        int32_t perLine = letter > 0 ? width / letter : 0;
        // Only the extra lines are added, since each line is counted already. At size 24 a letter
        // is 13 wide; with maxWidth 260, 45 letters fit 20 to a line and add 2.
        if (perLine > 0) count += std::max(0, (letters + perLine - 1) / perLine - 1);
    }
    return {width, toInt(count * (fontSize + 8) + 8 * Global::RATE_H)};
}
