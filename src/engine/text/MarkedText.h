#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/TextField.h"

namespace engine {

// Letters and how they look. Of the control characters only "\n" and "\t" are left.
struct MarkedText {
    struct Look {
        double size = 0;
        uint32_t color = 0;
        bool bold = false;
        int link = -1;  // of links
        friend bool operator==(const Look&, const Look&) = default;
    };
    struct Piece {
        size_t end;  // behind its last letter
        Look look;
    };
    std::u32string letters;
    std::vector<Piece> pieces;
    std::vector<std::string> links;

    // Both replace what is there. Of a text longer than any that the server can send, the end is missing.
    void readPlain(std::string_view text, const TextStyle& style);
    void readHtml(std::string_view text, const TextStyle& style);

    void clear();
    void endPiece(const Look& look);           // the letters since the last one look like this
    void endIn(size_t letter, char32_t mark);  // which stands there in place of all that follows
};

}  // namespace engine
