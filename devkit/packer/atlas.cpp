/*
 * Packs pictures onto one texture and tells where each lies. The constructor sorts them by height,
 * lets `place` try several widths, keeps the one with the smallest area, and then copies the
 * pixels. `place` writes the positions into the regions themselves, so they hold those of its last
 * call. `xml` and `lines` only read what the constructor has left.
 */
#include "devkit/packer/atlas.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <sstream>
#include <stdexcept>

namespace {

constexpr int limit = 2048;

// Lays the pictures one after the other where the ground is lowest. Returns the height needed.
int place(std::vector<Atlas::Region>& regions, int width)
{
    // For each column, how far down it is taken already.
    std::vector<int> ground(width);
    for (auto& region : regions) {
        // Two more than the picture, for the repeated edge on both sides. `width` must have room
        // for the widest one, or no place is found.
        int wide = region.picture.width + 2, best = 0, lowest = INT_MAX;
        for (int x = 0; x + wide <= width; ++x) {
            // No place that covers a column as high as the best one so far is better: the search goes on behind it.
            int column = x + wide - 1;
            while (column >= x && ground[column] < lowest) --column;
            // Column `column` is too high, so every place that covers it is out. With `wide` 3 and
            // `x` 3, a high column 4 sets `x` to 4, and the loop goes on at 5.
            if (column >= x) {
                x = column;
                continue;
            }
            // Here all columns are lower than `lowest`, so this is a better place. Of equal ones
            // the leftmost stays.
            lowest = *std::max_element(&ground[x], &ground[x] + wide);
            best = x;
        }
        region.x = best + 1;
        region.y = lowest + 1;
        // The whole width rises to one level; gaps under the picture are lost.
        std::fill_n(&ground[best], wide, lowest + region.picture.height + 2);
    }
    return *std::max_element(ground.begin(), ground.end());
}

}  // namespace

Atlas::Atlas(std::vector<Region> list) : regions(std::move(list))
{
    double area = 0;
    int widest = 0;
    for (const Region& region : regions) {
        area += (region.picture.width + 2.0) * (region.picture.height + 2);
        widest = std::max(widest, region.picture.width + 2);
    }
    // High ones first, so that low ones fill what is left beside them. Equal heights keep their
    // order, which makes the result the same each time.
    std::stable_sort(regions.begin(), regions.end(),
                     [](const Region& a, const Region& b) { return a.picture.height > b.picture.height; });
    // Some widths leave less empty than others.
    int least = std::max(widest, int(0.7 * std::sqrt(area))), width = least, height = limit + 1;
    // An area of 1000000 gives a side of 1000, so widths from 700 to 1400 are tried, if no picture
    // is wider than that. The start is never below the widest picture, as `place` needs it.
    for (int wide = least; wide <= std::min(limit, least * 2); wide += 16) {
        const int high = place(regions, wide);
        // A height above the limit means that nothing has fitted so far, so the first width that
        // fits is taken whatever its area. Of equal areas the narrower stays.
        if (high > limit || (height <= limit && wide * high >= width * height)) continue;
        width = wide;
        height = high;
    }
    if (width > limit || height > limit) throw std::runtime_error("the pictures are too many for one texture");
    // The regions still hold the positions of the last width tried, which need not be the best.
    place(regions, width);

    picture = Picture(width, height);
    if (!regions.empty()) picture.density = regions.front().picture.density;
    for (const Region& region : regions) {
        const Picture& from = region.picture;
        // Goes one pixel beyond the picture on each side, and `clamp` brings the source back to
        // its edge. For a picture 10 wide, column -1 repeats column 0 and column 10 repeats column
        // 9.
        for (int y = -1; y <= from.height; ++y)
            for (int x = -1; x <= from.width; ++x)
                std::copy_n(from.at(std::clamp(x, 0, from.width - 1), std::clamp(y, 0, from.height - 1)), 4,
                            picture.at(region.x + x, region.y + y));
    }
}

std::string Atlas::xml() const
{
    std::string text = "<TextureAtlas>\n";
    for (const Region& region : regions)
        text += "  <SubTexture name=\"" + region.name + "\" x=\"" + std::to_string(region.x) + "\" y=\"" +
                std::to_string(region.y) + "\" width=\"" + std::to_string(region.picture.width) + "\" height=\"" +
                std::to_string(region.picture.height) + "\"/>\n";
    return text + "</TextureAtlas>\n";
}

std::string Atlas::lines() const
{
    std::ostringstream text;
    for (const Region& region : regions) {
        text << region.name;
        // Divided by the density, unlike in `xml`, which gives whole pixels: with a density of 2,
        // 21 becomes 10.5.
        for (int pixels : {region.x, region.y, region.picture.width, region.picture.height})
            text << " " << double(pixels) / picture.density;
        text << "\n";
    }
    return text.str();
}
