/*
 * Builds the fixed stack of display layers and swaps the full-screen scene that stands on one of
 * them. The order in which init() adds the layers decides what covers what, and a scene's
 * layerType picks its layer, the bottom one by default.
 */
#include "core/ui/panels/Screen.h"

#include "engine/display/Stage.h"

void Screen::init()
{
    rootLayout = make<engine::Container>();
    auto layer = [this](auto made) {
        rootLayout->add(made);
        return made;
    };
    bottomLayer = layer(make<engine::Container>());
    ui = layer(make<engine::Container>());
    middleLayer = layer(make<engine::Container>());
    panel = layer(make<PanelLayer>());
    topLayer = layer(make<engine::Container>());
    prompt = layer(make<engine::Container>());
    guide = layer(make<engine::Container>());
    engine::Stage::instance().add(rootLayout);
}

void Screen::setCurrentBackGround(const Ref<BaseScene>& scene, bool isClearCurrentBg)
{
    // Emptied before the old scene is taken down, so what its owner does in close() finds no
    // current scene.
    if (Ref<BaseScene> old = std::exchange(scene_, nullptr)) {
        old->removeFromParent();
        if (isClearCurrentBg) old->destroy();
        if (old->owner) guard("close scene", [&] { old->owner->close(); });
    }
    if (!scene) return;
    scene_ = scene;
    scene->show();
    // show() may have put the scene on its layer already.
    if (!layerOf(*scene)->contains(scene.get())) layerOf(*scene)->add(scene);
}

const Ref<engine::Container>& Screen::layerOf(const BaseScene& scene) const
{
    switch (scene.layerType) {
    case SceneLayer::top: return topLayer;
    case SceneLayer::middle: return middleLayer;
    default: return bottomLayer;
    }
}
