#pragma once
#include "engine/gpu/Texture.h"

namespace engine {

Bytes premultiplied(Picture picture);  // as the GPU takes colours

// A picture on the GPU. It keeps its content here until it is first drawn, so that textures can be
// made before there is a window, and one that is never shown costs the GPU nothing.
class GpuPage : public Object {
public:
    enum class Format {
        colours,   // four bytes a pixel, multiplied by alpha
        coverage,  // one byte a pixel
        astc,      // a compressed file; its colours are straight
        file       // PNG or JPEG, decoded when it is first drawn
    };
    static bool allows(int width, int height);  // neither empty nor absurdly large

    // Without content it is clear. The size is what textures count in, whatever the GPU makes of it.
    GpuPage(Format format, int pixelWidth, int pixelHeight, Bytes content = {});
    GpuPage(Format format, int pixelWidth, int pixelHeight, Bytes content, double width, double height);
    ~GpuPage() override;

    const double width, height, across = 1 / width, down = 1 / height;
    int pixelWidth() const { return pixelWidth_; }
    int pixelHeight() const { return pixelHeight_; }
    bool straight() const { return format_ == Format::astc; }
    bool isSlow() const { return format_ == Format::file; }  // to open: a large one takes more than a frame

    void write(int x, int y, int width, int height, std::span<const uint8_t> coverage);
    bool prepare();  // sends it to the GPU, of a large compressed one the next strip; answers whether all is there
    bool isPrepared() const { return texture_ && newTop_ == newBottom_; }
    unsigned texture();  // its name on the GPU, with everything written so far; binds it
    unsigned target();   // a framebuffer that draws into it

    static size_t gpuBytes();  // of all pages

    // The renderer's: its place in the batch that is being filled.
    int batch = -1;
    uint32_t unit = 0;

private:
    void bind();
    void create();
    void sendBlocks(int rows);
    void halve();

    const Format format_;
    int pixelWidth_, pixelHeight_;
    Bytes content_;
    int newTop_ = 0, newBottom_ = 0;  // rows that are still to be sent
    unsigned texture_ = 0, target_ = 0;
    size_t bytes_ = 0;
};

}  // namespace engine
