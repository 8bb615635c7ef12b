#pragma once
#include "core/names.h"
#include "engine/display/Container.h"

// The toolkit's event types, dispatched on the component itself.
namespace ComponentEvent {
inline constexpr const char* TRIGGERED = "Button_triggered";
inline constexpr const char* CREATION_COMPLETE = "Create_Complete";
inline constexpr const char* SKINIMAGE_TEXTURE_LOAD_COMPONENT = "skinimg_texture_load_ok";
}  // namespace ComponentEvent

// What of a component has become stale.
namespace Stale {
enum : unsigned {
    state = 1,
    size = 2,
    skin = 4,
    data = 8,
    selected = 16,
    text = 32,
    layout = 64,
    animation = 128,
    all = 1 << 15  // makes every one of them read as stale
};
}

// The base of every control and container. Setting a property never draws: it names what became
// stale, and the component draws that once, in the layout step of the frame. Positions are whole
// numbers; the laid-out size is its own and does not follow what is drawn.
//
//     void Lamp::color(uint32_t value) { change(color_, value, Stale::skin); }
class Component : public engine::Container {
public:
    Value id;  // a free tag for the owner, as the index of a button in a row

    // The path of its layout element. Controls read their attributes from that style.
    const std::string& styleName() const { return styleName_; }
    virtual void styleName(const std::string& path) { styleName_ = path; }

    double x() const override { return x_; }
    void x(double value) override;
    double y() const override { return y_; }
    void y(double value) override;
    void move(double px, double py);          // cut for reading, placed at the nearest whole point
    void placeExactly(double px, double py);  // without rounding

    double width() const override { return width_; }
    void width(double value) override;
    double height() const override { return height_; }
    void height(double value) override;

    bool enabled() const { return enabled_; }  // it takes touches while it is both this and touchable
    void enabled(bool value) { change(enabled_, value, Stale::state); }
    engine::DisplayObject* hitTest(Point local) override { return enabled_ ? Container::hitTest(local) : nullptr; }

    void onTap(Callback<void()> tapped);  // a touch here, or on what lies in it, that ends near where it began

    void invalidate(unsigned flags = Stale::all);
    bool isInvalid(unsigned flags) const { return (stale_ & (flags | Stale::all)) != 0; }
    void validate();  // draws now what is stale, to measure it
    void destroy() override;

protected:
    virtual void draw() {}  // refreshes what isInvalid() tells
    template <class T> void change(T& property, const std::type_identity_t<T>& value, unsigned flags)
    {
        if (property == value) return;
        property = value;
        invalidate(flags);
    }

private:
    std::string styleName_;
    double width_ = 0, height_ = 0;
    int x_ = 0, y_ = 0;
    unsigned stale_ = Stale::all;
    bool enabled_ = true, queued_ = false, drawing_ = false;
};
