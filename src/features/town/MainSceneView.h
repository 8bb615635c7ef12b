#pragma once
#include "core/mvc/IView.h"
#include "core/ui/panels/BaseScene.h"

// The town: a street that the player drags sideways. Its buildings are not there yet.
class MainScene : public BaseScene {
    void configUI() override;
};

class MainSceneView : public IView {
public:
    void show() override;
    void close() override {}  // it stays as it is for the next time
    engine::DisplayObject* content() override { return scene_.get(); }

private:
    Ref<MainScene> scene_;
};
