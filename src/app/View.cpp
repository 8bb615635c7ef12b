/*
 * Owns the single Screen, changes its scenes and shows an effect where a touch begins. The screen
 * is built at first use, with showClick listening on its root layout. Effects go round: showClick
 * takes a waiting sprite or makes one, and clickLoopComplete hands it back after its loop.
 */
#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/sound/SoundManager.h"
#include "core/ui/Screen.h"
#include "core/utils/Recycler.h"
#include "town/MainView.h"

namespace {

Recycler<SkeletonSprite>& clicks()
{
    // Allocated and never deleted, so no destructor runs on the sprites at exit.
    static auto& waiting = *new Recycler<SkeletonSprite>();
    return waiting;
}

void clickLoopComplete(SkeletonSprite& click)
{
    click.stop();
    click.removeFromParent();
    clicks().push(&click);
}

// A little effect wherever the player touches.
void showClick(const engine::TouchEvent& touch)
{
    if (touch.phase != engine::TouchPhase::began) return;
    engine::Container* root = View::screen().rootLayout.get();
    if (Ref<SkeletonSprite> click = clicks().get()) {
        click->place(touch.stage.x, touch.stage.y);
        click->start();
        root->add(click);
    } else {
        click = SkeletonManager::showEffect(URLConst::UI_click, root, touch.stage.x, touch.stage.y, false, false);
        // Needed only for a new sprite, since a recycled one still has its handler.
        click->loopComplete = clickLoopComplete;
    }
}

}  // namespace

Screen& View::screen()
{
    static Ref<Screen>& screen = *new Ref<Screen>();
    if (!screen) {
        screen = make<Screen>();
        screen->rootLayout->onTouch().add(showClick);
    }
    return *screen;
}

void View::switchScene(IView& view, bool isClearCurrentBg)
{
    // Content that is not a BaseScene gives null; the current scene then stays as it is.
    Ref<BaseScene> scene(dynamic_cast<BaseScene*>(view.content()));
    if (!scene) return Log::error("this screen has no scene to switch to");
    screen().panel->closeAll();
    const bool isTown = scene->sceneId == SceneId::town;
    isTown ? mainView().show() : mainView().close();
    screen().setCurrentBackGround(scene, isClearCurrentBg);
    if (isTown) SoundManager::playMusic(URLConst::SOUND_MAIN_TOWN);
}
