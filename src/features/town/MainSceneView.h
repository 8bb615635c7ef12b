#pragma once
#include <map>

#include "core/mvc/IView.h"
#include "core/mvc/Notification.h"
#include "core/ui/panels/BaseScene.h"
#include "features/town/BuildItenRender.h"

// The town: a street that the player drags sideways, with a building for each function that the login named.
class MainScene : public BaseScene {
public:
    BuildItenRender* getBuildByID(int32_t buildID) const;  // null when the town has none
    // Only a glide that reaches its end calls back.
    void moveMainScene(int32_t buildID, bool isShowEffect = true, Callback<void()> effectCompleteBack = {});

private:
    void configUI() override;
    void updateDots(const Notification& note);
    void updateBuilding(const Notification& note);

    std::map<int32_t, Ref<BuildItenRender>> buildings_;
};

class MainSceneView : public IView {
public:
    void show() override;
    void close() override {}  // it stays as it is for the next time
    void destroy() override;  // the next show() builds the town anew, for whoever plays then
    void clear() override { destroy(); }
    MainScene* content() override { return scene_.get(); }

    void moveMainScene(int32_t buildID, bool isShowEffect = true) { scene_->moveMainScene(buildID, isShowEffect); }

private:
    Ref<MainScene> scene_;
};
