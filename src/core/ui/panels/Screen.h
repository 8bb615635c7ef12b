#pragma once
#include "core/ui/panels/BaseScene.h"
#include "core/ui/panels/PanelLayer.h"

// The fixed stack of layers on which everything stands, and the current full-screen scene.
class Screen : public engine::Object {
public:
    void init() override;

    Ref<engine::Container> rootLayout;
    // From back to front.
    Ref<engine::Container> bottomLayer;  // the town or the battle
    Ref<engine::Container> ui;           // the town's middle bar, the chat button
    Ref<engine::Container> middleLayer;
    Ref<PanelLayer> panel;
    Ref<engine::Container> topLayer;  // the town's top and bottom bars
    Ref<engine::Container> prompt;    // toasts, confirmations, the waiting mask, tips
    Ref<engine::Container> guide;     // the tutorial

    const Ref<BaseScene>& currentBg() const { return scene_; }
    void setCurrentBackGround(const Ref<BaseScene>& scene, bool isClearCurrentBg = true);

private:
    const Ref<engine::Container>& layerOf(const BaseScene& scene) const;
    Ref<BaseScene> scene_;
};
