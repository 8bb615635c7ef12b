#pragma once
#include <unordered_map>

#include "engine/gpu/Texture.h"

namespace engine {

// The drawn glyphs, collected on a few large pages so that texts draw together with each other and
// with pictures.
class GlyphSheets {
public:
    struct Ink {
        const Texture* sheet = nullptr;           // null where there is nothing to see
        int x = 0, y = 0, width = 0, height = 0;  // on the sheet, with a clear border of one pixel
        int left = 0, top = 0;                    // from the pen to the picture's corner; top is upwards
    };
    static GlyphSheets& instance();

    const Ink* find(uint64_t key) const;
    const Ink& add(uint64_t key, Ink size, std::span<const uint8_t> coverage);  // gives it a place

private:
    struct Row {
        int y, height, used;
    };
    void place(Ink& ink);
    void renew();

    std::unordered_map<uint64_t, Ink> inks_;
    std::vector<Ref<Texture>> sheets_;
    std::vector<Row> rows_;  // of the last sheet
    double begun_ = 0;
};

}  // namespace engine
