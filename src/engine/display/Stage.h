#pragma once
#include <vector>

#include "engine/display/Container.h"

namespace engine {

struct KeyEvent {
    // 13 enter, 37 to 40 arrows, 48 to 57 digits, 65 to 90 letters; for editors also 8 backspace,
    // 9 tab, 27 escape, 35 end, 36 home, 46 delete
    int code = 0;
    bool ctrl = false, shift = false;
};

// The root of the display tree, in design points: 640 x 1136, widened or lengthened to the device's shape.
class Stage : public Container {
public:
    static Stage& instance();
    ~Stage() override;

    double stageWidth() const { return width_; }
    double stageHeight() const { return height_; }
    void resize(double width, double height);
    uint32_t colour = 0x000000;

    Container& overlay() { return *overlay_; }  // above everything, whatever is added later

    Signal<const KeyEvent&> onKey;
    Signal<const std::string&> onText;     // what was typed, also by an input-method editor
    Signal<const std::string&> onCompose;  // what the editor is still working on; empty when it is done
    Signal<Point, double> onWheel;         // where the pointer is, and by how many notches down

    // The window's: it starts and ends text input. Stage points of the place where somebody types; null when nobody does.
    Callback<void(const Rect*)> typingAt;

    // The finger, in stage points. The window calls this; tests and the driver do too. A press that follows a tap at once,
    // at the same place, counts only for what was there for the first one: nobody can have meant anything else by it. Who has
    // just missed a button may tap it at once, for it was there.
    void touch(TouchPhase phase, Point point);
    void cancelTouch();
    // A list that starts to scroll takes the finger: what was pressed below it, and the objects between,
    // get "cancelled"; it and its parents go on with the moves and the end.
    void claimTouch(DisplayObject* claimer);
    // For what stands for something else from now on, and what lies in it. Its parents keep the finger.
    void cancelTouchOn(const DisplayObject* object);

    void showStatistics(bool on);  // frames per second, draw calls, memory
    bool showsStatistics() const;

    DisplayObject* hitTest(Point local) override;  // itself where nothing else is
    void paint(Painter& painter) override;

private:
    friend class Container;
    struct Finger;
    // While one lives, what leaves its parent may find another one; after that it has left the stage.
    struct Moving {
        Moving() { ++moving; }
        Moving(const Moving&) = delete;
        ~Moving();
        static inline int moving = 0;
    };

    Stage();
    DisplayObject* listenerAt(Point point);
    bool followsTap(Point point) const;
    bool wasThere(const DisplayObject* listener, Point point);
    void notePress(DisplayObject* listener, Point point);
    void forgetTapOn(const DisplayObject* object);  // nor on what lies in it
    void cancelTouchBelow(size_t place);
    static void tell(Finger& finger, size_t place, TouchPhase phase, Point previous);

    double width_ = 640, height_ = 1136;
    Ref<Container> overlay_, statistics_;
    Ref<Finger> finger_;  // while it is down
    struct {
        WeakRef<DisplayObject> object;                                 // that heard of it first; once that has left, what held it
        std::vector<std::pair<Point, WeakRef<DisplayObject>>> around;  // who would have heard there
        Point where;
        double when = 0;
        int turn = 0;
    } lastTap_;
};

}  // namespace engine
