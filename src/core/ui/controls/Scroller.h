#pragma once
#include <deque>

#include "core/names.h"
#include "engine/display/Container.h"
#include "engine/display/shapes.h"

// A window onto content that is larger. The content follows the finger once it is 30 points from where
// it began, which takes the press from what lies beneath; it glides on, and springs back from its ends.
class Scroller : public engine::Container {
public:
    Scroller(double width, double height, bool horizontal = false);
    void init() override;

    const Ref<engine::Container>& content() const { return content_; }
    void resize(double width, double height);
    void contentLength(double length);  // along the way it scrolls
    double viewLength() const { return horizontal_ ? width_ : height_; }

    double position() const { return position_; }
    double maxPosition() const { return std::max(0.0, length_ - viewLength()); }
    void scrollTo(double position);                           // clamped
    void shift(double length) { place(position_ + length); }  // what stands before the view has grown; a drag or glide goes on
    Callback<void()> onScroll;

    // A thumb that shows how much there is: a texture whose middle part stretches, first and stretching length.
    void thumb(const Ref<engine::Texture>& texture, double first, double stretch);
    void contentEdge(double edge);  // how far the content reaches across: the thumb stands beyond, outside if need be

    double width() const override { return width_; }
    double height() const override { return height_; }
    engine::Rect localBounds() const override { return {0, 0, width_, height_}; }
    engine::DisplayObject* hitTest(engine::Point local) override;

private:
    void place(double position);
    void placeThumb();
    double thumbAcross() const;
    void touched(engine::TouchEvent& touch);
    void drag(engine::TouchEvent& touch);
    double fingerSpeed();
    double speedBetweenFrames(double frame) const;
    void glide(double seconds);
    double along(engine::Point point) const { return horizontal_ ? point.x : point.y; }

    Ref<engine::Container> content_;
    Ref<engine::NineSlice> thumb_;
    double width_, height_, length_ = 0, position_ = 0, edge_ = 0;
    double speed_ = 0;  // points a second, after the finger has lifted
    engine::Point began_;
    struct Moment {
        double when, at;
        int turn;
    };
    std::deque<Moment> trail_;  // where the finger was
    bool horizontal_, dragging_ = false, gliding_ = false;
};
