#pragma once
#include "core/mvc/IView.h"
#include "core/ui/controls/Group.h"
#include "engine/display/Tween.h"
#include "engine/display/shapes.h"

enum class SceneLayer { bottom, middle, top };
enum class SceneId { none, town, battle };

// A full-screen scene: a background, scenery and elements. A background wider than the window can be
// dragged sideways and glides on when the finger lifts.
class BaseScene : public Group {
public:
    SceneId sceneId = SceneId::none;
    SceneLayer layerType = SceneLayer::bottom;
    WeakRef<IView> owner;  // closed when another scene takes its place

    virtual void show() {}
    void hide();          // off its layer, and destroyed
    void clearAllItem();  // frees what its elements hold
    void loadBackGound(const std::string& texture, bool isDrag = false);

protected:
    void init() override;
    virtual void configUI() {}
    virtual void initPos();
    void addTween(int targetX, Callback<void()> end = {});  // a touch ends the glide, and its callback never comes
    double bounded(double px) const;                        // an x at which the background fills the window
    void addItem(const Ref<engine::DisplayObject>& item) { elementLayer->add(item); }

    Ref<engine::Image> background;
    Ref<engine::Container> sceneryLayer, elementLayer;

private:
    void continueBackground();
    void drag(engine::TouchEvent& touch);

    Ref<engine::Image> above_, below_;
    double storedX_ = 0;
    engine::Tween glide_;
};
