#pragma once
#include "engine/display/DisplayObject.h"
#include "engine/display/Painter.h"
#include "engine/gpu/Texture.h"

// The leaves of the display tree that show pictures and colours.

namespace engine {

class Image : public DisplayObject {
public:
    explicit Image(Ref<Texture> texture = {});

    const Ref<Texture>& texture() const { return texture_; }
    void texture(Ref<Texture> value);  // keeps its size
    void fitTexture();                 // takes its texture's size
    void tint(uint32_t rgb);

    Rect localBounds() const override { return {0, 0, width_, height_}; }
    void paint(Painter& painter) override;

private:
    Ref<Texture> texture_;
    double width_ = 0, height_ = 0;  // before scaling
    uint32_t tint_ = 0xFFFFFF;
};

class Quad : public DisplayObject {
public:
    Quad(double width, double height, uint32_t rgb);  // at least 1 x 1

    void size(double width, double height);
    void colour(uint32_t rgb);
    Rect localBounds() const override { return {0, 0, width_, height_}; }
    void paint(Painter& painter) override;

private:
    double width_ = 0, height_ = 0;
    uint32_t colour_;
};

// A texture cut by a grid: the corners keep their size, edges and centre stretch. Its width and height
// are a size of its own, not a scale. With a grid as high or as wide as the texture it is a three-slice.
class NineSlice : public DisplayObject {
public:
    NineSlice(Ref<Texture> texture, Rect grid);

    void slices(Ref<Texture> texture, Rect grid);
    const Ref<Texture>& texture() const { return texture_; }
    double width() const override { return width_; }
    void width(double value) override;
    double height() const override { return height_; }
    void height(double value) override;
    Rect localBounds() const override { return {0, 0, width_, height_}; }
    void paint(Painter& painter) override;

private:
    void cut();

    Ref<Texture> texture_;
    Rect grid_;
    double width_ = 0, height_ = 0;
    std::vector<Patch> cells_;  // cut when it is next drawn
};

// A coloured sheet with a hole: an ellipse, or a rectangle with round corners. Touches fall through the hole.
class MaskQuad : public DisplayObject {
public:
    MaskQuad(double width, double height, uint32_t rgb);

    void size(double width, double height);
    void hole(Rect hole, double radius);  // a radius of half the smaller side makes a circle; an empty hole closes it
    Rect localBounds() const override { return {0, 0, width_, height_}; }
    DisplayObject* hitTest(Point local) override;
    void paint(Painter& painter) override;

private:
    double width_, height_, radius_ = 0;
    uint32_t colour_;
    Rect hole_;
};

// A texture that display objects are drawn into.
class RenderTexture {
public:
    RenderTexture(double width, double height);
    void clear();
    void draw(DisplayObject& object, const Matrix& matrix = {});  // at this place, not at its own
    void paint(const Matrix& matrix, const std::function<void(Painter&)>& what);
    const Ref<Texture>& texture() const { return texture_; }
    Picture read() const;

private:
    Ref<Texture> texture_;
};

}  // namespace engine
