/*
 * Shows the town, building its scene at the first show() and reusing it at later ones.
 */
#include "town/MainSceneView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"

void MainScene::configUI()
{
    name("town");
    sceneId = SceneId::town;
    loadBackGound(URLConst::MAP_10000, true);
}

void MainSceneView::show()
{
    if (!scene_) scene_ = make<MainScene>();
    View::switchScene(*this);
}
