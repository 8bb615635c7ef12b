#include "features/town/MainSceneView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"

DEFINE_SCREEN(mainScene, MainSceneView)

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
