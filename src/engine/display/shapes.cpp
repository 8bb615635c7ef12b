/*
 * Draws textures, coloured rectangles, nine-part pictures and sheets with a hole through a
 * Painter, and offers a texture that can itself be drawn into. Setters store their values through
 * set() and leave the drawing to paint(). NineSlice keeps its cut cells from one paint to the
 * next, so whatever changes its size, texture or grid has to empty them. RenderTexture makes a
 * page sized for the window's scale and points the current Renderer at it for the length of a
 * call; without a renderer such a call does nothing.
 */
#include "engine/display/shapes.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/gpu/GpuPage.h"
#include "engine/gpu/Renderer.h"

namespace engine {

// Image

Image::Image(Ref<Texture> texture) : texture_(std::move(texture)) { fitTexture(); }

void Image::texture(Ref<Texture> value)
{
    // The first texture sets the size; one that replaces another is shown at the size there is.
    bool first = !texture_;
    if (set(texture_, std::move(value)) && first) fitTexture();
}

void Image::fitTexture()
{
    if (!texture_) return;
    width_ = texture_->width();
    height_ = texture_->height();
    changed();
}

void Image::tint(uint32_t rgb) { set(tint_, rgb); }

void Image::paint(Painter& painter)
{
    if (texture_) painter.quad(*texture_, {0, 0, width_, height_}, tint_);
}

// Quad

Quad::Quad(double width, double height, uint32_t rgb) : colour_(rgb) { size(width, height); }

void Quad::size(double width, double height)
{
    set(width_, std::max(1.0, width));
    set(height_, std::max(1.0, height));
}

void Quad::colour(uint32_t rgb) { set(colour_, rgb); }

void Quad::paint(Painter& painter) { painter.fill(localBounds(), colour_); }

// NineSlice

NineSlice::NineSlice(Ref<Texture> texture, Rect grid)
{
    slices(std::move(texture), grid);
    // The size stays 0 then, and a later slices() does not set it: width() and height() must.
    if (!texture_) return;
    width_ = texture_->width();
    height_ = texture_->height();
}

void NineSlice::slices(Ref<Texture> texture, Rect grid)
{
    // Has to come before the move, which empties texture. A grid that reaches beyond the texture
    // is cut back to it.
    if (texture) grid = grid.within({0, 0, texture->width(), texture->height()});
    set(texture_, std::move(texture));
    set(grid_, grid);
    cells_.clear();
}

void NineSlice::width(double value)
{
    if (set(width_, value)) cells_.clear();
}

void NineSlice::height(double value)
{
    if (set(height_, value)) cells_.clear();
}

namespace {

// Along one side: where it shows, and what it takes of the texture.
struct Piece {
    float at, length, from, taken;
};

// A side of the texture, cut at two places and fitted to a size.
std::array<Piece, 3> pieces(double side, double firstCut, double secondCut, double size)
{
    // A side of 30 cut at 10 and 20 and shown at 100 has its cuts at 10 and 90. Shown at 10, its
    // corners need 20, so both cuts fall on 10 * 10 / 20 = 5 and the middle vanishes.
    double first = firstCut, second = size - (side - secondCut);
    const double corners = firstCut + side - secondCut;
    if (corners > size) first = second = corners > 0 ? size * firstCut / corners : 0;  // too short for its corners
    const auto piece = [](double at, double end, double from, double to) {
        return Piece{float(at), float(end - at), float(from), float(to - from)};
    };
    return {piece(0, first, 0, firstCut), piece(first, second, firstCut, secondCut), piece(second, size, secondCut, side)};
}

}  // namespace

void NineSlice::cut()
{
    // Needs a texture, which paint() has checked.
    const auto across = pieces(texture_->width(), grid_.x, grid_.right(), width_);
    const auto down = pieces(texture_->height(), grid_.y, grid_.bottom(), height_);
    cells_.reserve(9);
    for (const Piece& y : down)
        for (const Piece& x : across)
            if (x.length > 0 && y.length > 0)
                cells_.push_back({x.at, y.at, x.length, y.length, x.from, y.from, x.taken, y.taken});
}

void NineSlice::paint(Painter& painter)
{
    if (!texture_) return;
    if (cells_.empty()) cut();
    painter.patches(*texture_, cells_, {});
}

// MaskQuad

MaskQuad::MaskQuad(double width, double height, uint32_t rgb) : width_(width), height_(height), colour_(rgb) {}

void MaskQuad::size(double width, double height)
{
    set(width_, width);
    set(height_, height);
}

// A hole of 100 x 60 allows a radius of 30 at most; a negative one becomes 0.
void MaskQuad::hole(Rect hole, double radius)
{
    set(radius_, std::max(0.0, std::min({radius, hole.width / 2, hole.height / 2})));
    set(hole_, hole);
}

DisplayObject* MaskQuad::hitTest(Point local)
{
    if (hole_.contains(local)) {
        // How far it lies inside a corner's square, seen from the centre of its circle.
        double x = std::max({hole_.x + radius_ - local.x, local.x - hole_.right() + radius_, 0.0});
        // Both distances are 0 away from the corners. With a hole of 100 x 100 at 0, 0 and a
        // radius of 20, the point 5, 5 gives 15 and 15, 21.2 from the centre, and still hits the
        // sheet; 50, 5 gives 0 and 15 and falls through.
        double y = std::max({hole_.y + radius_ - local.y, local.y - hole_.bottom() + radius_, 0.0});
        if (std::hypot(x, y) <= radius_) return nullptr;
    }
    return DisplayObject::hitTest(local);
}

namespace {

// Covers what lies outside a quarter of a circle around its lower right corner.
const Texture& cornerTexture()
{
    static const Ref<Texture>& texture = *new Ref<Texture>([] {
        constexpr int side = 128;
        Bytes coverage;
        for (int y = 0; y < side; ++y)
            for (int x = 0; x < side; ++x) {
                // How far the pixel's centre lies beyond the arc. A band one pixel wide is
                // blended: -0.25 gives 0.25 * 255, stored as 63.
                double outside = std::hypot(side - x - 0.5, side - y - 0.5) - side;
                coverage.push_back(uint8_t(std::clamp(outside + 0.5, 0.0, 1.0) * 255));
            }
        Ref<Texture> texture = Texture::sheet(side, side);
        texture->write(0, 0, side, side, coverage);
        return texture;
    }());
    return *texture;
}

}  // namespace

void MaskQuad::paint(Painter& painter)
{
    Rect hole = hole_.within(localBounds());
    auto fill = [&](double left, double top, double right, double bottom) {
        if (right > left && bottom > top) painter.fill({left, top, right - left, bottom - top}, colour_);
    };
    if (hole.empty()) return fill(0, 0, width_, height_);
    // Strips of full width above and below the hole, and between them one on its left and one on
    // its right; fill leaves out the empty ones.
    fill(0, 0, width_, hole.y);
    fill(0, hole.y, hole.x, hole.bottom());
    fill(hole.right(), hole.y, width_, hole.bottom());
    fill(0, hole.bottom(), width_, height_);
    if (radius_ <= 0) return;
    const Texture& corner = cornerTexture();
    double side = corner.width();
    // The corners are placed by the hole as it was given, which may reach beyond the sheet.
    painter.clip(localBounds());
    // At 1 the part begins at the texture's far side and has a negative size, so one texture is
    // mirrored into four corners.
    for (double right : {0.0, 1.0})
        for (double bottom : {0.0, 1.0})
            painter.quad(
                corner,
                {hole_.x + right * (hole_.width - radius_), hole_.y + bottom * (hole_.height - radius_), radius_, radius_},
                {right * side, bottom * side, side - 2 * side * right, side - 2 * side * bottom}, colour_);
}

// RenderTexture

RenderTexture::RenderTexture(double width, double height)
{
    width = std::min(std::max(1.0, width), 16384.0);
    height = std::min(std::max(1.0, height), 16384.0);
    double scale = Renderer::current() ? Renderer::current()->windowScale : 1;
    // The scale is halved until the page is allowed: 16384 x 16384 points at scale 1 end at 0.25,
    // with 4096 x 4096 pixels.
    auto pixels = [&](double points) { return std::max(1, int(std::ceil(points * scale))); };
    while (!GpuPage::allows(pixels(width), pixels(height))) scale /= 2;
    // The page goes on counting in points, so a smaller scale costs sharpness but moves nothing.
    auto page = make<GpuPage>(GpuPage::Format::colours, pixels(width), pixels(height), Bytes(), width, height);
    texture_ = make<Texture>(page, Rect{0, 0, width, height});
}

void RenderTexture::paint(const Matrix& matrix, const std::function<void(Painter&)>& what)
{
    if (!Renderer::current() || !texture_->page()) return;
    Renderer::current()->on(Renderer::Surface::of(*texture_->page()), matrix, what);
}

void RenderTexture::clear()
{
    paint({}, [](Painter&) { Renderer::current()->clear(0, 0); });
}

void RenderTexture::draw(DisplayObject& object, const Matrix& matrix)
{
    // Uses the matrix given here in place of the object's own, and paints even an object that is
    // not visible.
    paint({}, [&](Painter&) { Renderer::current()->paint(object, matrix); });
}

Picture RenderTexture::read() const
{
    if (!Renderer::current() || !texture_->page()) return {};
    return Renderer::current()->read(Renderer::Surface::of(*texture_->page()));
}

}  // namespace engine
