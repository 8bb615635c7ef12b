#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "engine/base/geometry.h"
#include "engine/display/ColorMatrix.h"
#include "engine/display/Touch.h"

namespace engine {

class Container;
class Stage;
class Painter;
class DisplayObject;

enum class Blend { normal, add, multiply, screen, erase, none };

// An event with a type name and one data value, delivered at once on one object. It does not bubble.
struct Event {
    std::string_view type;
    DisplayObject* target;
    Value data;
};

// A node of the display tree. Places are points in the parent; rotations are radians. A parent owns
// its children. destroy() takes the object out of its parent at once and drops its listeners; the
// memory goes when the last holder lets go.
class DisplayObject : public Object {
public:
    DisplayObject();
    ~DisplayObject() override;

    virtual double x() const { return x_; }
    virtual void x(double value);
    virtual double y() const { return y_; }
    virtual void y(double value);
    void place(double px, double py);
    double pivotX() const { return pivotX_; }
    void pivotX(double value);
    double pivotY() const { return pivotY_; }
    void pivotY(double value);
    double scaleX() const { return scaleX_; }
    void scaleX(double value);
    double scaleY() const { return scaleY_; }
    void scaleY(double value);
    void scale(double value);
    double rotation() const { return rotation_; }
    void rotation(double radians);  // folded into -pi to pi

    // The measured bounds in the parent; writing them scales. Widgets with a laid-out size override both.
    virtual double width() const;
    virtual void width(double value);
    virtual double height() const;
    virtual void height(double value);

    double alpha() const { return alpha_; }
    void alpha(double value);
    bool visible() const { return visible_; }
    virtual void visible(bool value);
    bool touchable() const { return touchable_; }
    void touchable(bool value) { touchable_ = value; }
    Blend blend() const { return blend_; }
    void blend(Blend value);
    const ColorMatrix* filter() const { return filter_.get(); }
    void filter(const ColorMatrix* matrix);  // null takes it off
    const std::string& name() const { return name_; }
    void name(std::string value) { name_ = std::move(value); }

    // A number by its property's name, as tweens and timelines use them: x, y, width, height, scale,
    // scaleX, scaleY, rotation, alpha, pivotX, pivotY. Not-a-number, or nothing done, for other names.
    double property(std::string_view name) const;
    void property(std::string_view name, double value);

    Container* parent() const { return parent_; }
    Stage* stage() const;                              // null while it is not on screen
    bool contains(const DisplayObject* object) const;  // itself, or anywhere in its subtree
    void removeFromParent();
    virtual void destroy();  // may be repeated
    bool destroyed() const { return lifeEnded(); }

    Matrix matrix() const  // from here into the parent
    {
        double a = scaleX_ * cos_, b = scaleX_ * sin_, c = -scaleY_ * sin_, d = scaleY_ * cos_;
        return {a, b, c, d, x_ - a * pivotX_ - c * pivotY_, y_ - b * pivotX_ - d * pivotY_};
    }
    Matrix matrixTo(const DisplayObject* other) const;  // null: the topmost parent
    virtual Rect localBounds() const = 0;               // what it covers, in its own points
    Rect boundsIn(const DisplayObject* other) const;
    Point toLocal(Point stagePoint) const;
    Point toStage(Point local) const;
    virtual DisplayObject* hitTest(Point local);  // looks at visible and touchable, never at alpha

    // Touches on this object or in its subtree. The listeners of the pressed object run first, then its parents'.
    Signal<TouchEvent&>& onTouch();
    void on(std::string_view type, Callback<void(const Event&)> listener);
    void off(std::string_view type, const Callback<void(const Event&)>& listener);
    void dispatch(std::string_view type, Value data = {});

    virtual void paint(Painter& painter) = 0;  // adds what it looks like; its matrix and alpha are already applied

protected:
    void changed();  // what it looks like, or where it stands, is new
    // What a setter does. True when the value is another one.
    template <class Property, class Value> bool set(Property& property, Value&& value)
    {
        if (property == value) return false;
        property = std::forward<Value>(value);
        changed();
        return true;
    }

private:
    friend class Container;
    friend class Stage;
    struct Listeners;
    Listeners& listeners();
    void dropListeners();

    double x_ = 0, y_ = 0, pivotX_ = 0, pivotY_ = 0, scaleX_ = 1, scaleY_ = 1, rotation_ = 0, sin_ = 0, cos_ = 1, alpha_ = 1;
    bool visible_ = true, touchable_ = true;
    Blend blend_ = Blend::normal;
    Container* parent_ = nullptr;
    std::unique_ptr<ColorMatrix> filter_;
    std::unique_ptr<Listeners> listeners_;
    std::string name_;
};

}  // namespace engine
