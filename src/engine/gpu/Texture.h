#pragma once
#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Ref.h"
#include "engine/base/geometry.h"
#include "engine/io/Xml.h"
#include "engine/io/bytes.h"

namespace engine {

// A decoded picture: rows of red, green, blue, alpha (straight, not multiplied).
struct Picture {
    int width = 0, height = 0;
    Bytes rgba;

    // PNG and JPEG. Empty, with one log line, when the bytes are no sound picture.
    static Picture decode(std::span<const uint8_t> file);
    bool save(const std::string& pngFile) const;
    bool empty() const { return rgba.empty(); }
};

class GpuPage;  // what the GPU holds; shared by all textures cut from it

// A view of a region of a page. It keeps its page alive; disposing it twice, or disposing a view of a
// shared atlas, harms nobody: the page goes when its last view goes.
class Texture : public Object {
public:
    static Ref<Texture> from(const Picture& picture);  // an empty picture gives the grey placeholder
    // An ".astc", PNG or JPEG file, opened when it is first drawn; null when it is none of these.
    // One that is also shown enlarged has several pixels a point.
    static Ref<Texture> fromFile(std::span<const uint8_t> file, int density = 1);
    static Ref<Texture> ofColour(double width, double height, uint32_t rgb);
    // A sheet that is filled piece by piece with white shapes, one byte of coverage for each point: the glyphs.
    static Ref<Texture> sheet(int width, int height);
    void write(int x, int y, int width, int height, std::span<const uint8_t> coverage);
    Ref<Texture> region(Rect rect) const;  // in this texture's own points, clamped to it

    // Opens it now, or in the next few frames, so that the one that first draws it need not.
    void prepare(Callback<void()> ready = {});
    void whenPrepared(Callback<void()> ready);  // the same, but it leaves this frame alone
    Point origin;                               // where it lay in its picture, whose clear margins were cut off

    double width() const { return region_.width; }
    double height() const { return region_.height; }
    void dispose();
    bool disposed() const { return !page_; }

    const Ref<GpuPage>& page() const { return page_; }
    Rect pageRegion() const { return region_; }

    Texture(Ref<GpuPage> page, Rect region);
    ~Texture() override;

private:
    Ref<GpuPage> page_;
    Rect region_;
};

// Textures and the regions of atlases by exact name.
class Assets {
public:
    void add(const std::string& name, Ref<Texture> texture);
    void addAtlas(const Ref<Texture>& texture, const Xml& atlas);        // <SubTexture name x y width height/>
    Ref<Texture> texture(const std::string& name) const;                 // null when there is none
    std::vector<std::string> names(std::string_view prefix = "") const;  // in name order
    void remove(const std::string& name);                                // with its release
    void clear();

private:
    std::map<std::string, Ref<Texture>, std::less<>> textures_;
};

}  // namespace engine
