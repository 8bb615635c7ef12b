/*
 * Makes the one Screen when it is first asked for, and plays an effect at each point where a touch
 * begins. A finished effect waits in a recycler, and the next touch takes it from there before a
 * new one is made.
 */
#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/ui/panels/Screen.h"
#include "core/utils/Recycler.h"

namespace {

Recycler<SkeletonSprite>& clicks()
{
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
        // A reused effect still has its loopComplete handler from when it was made, so only place,
        // start and parent are set again.
        click->place(touch.stage.x, touch.stage.y);
        click->start();
        root->add(click);
    } else {
        click = SkeletonManager::showEffect(URLConst::UI_click, root, touch.stage.x, touch.stage.y, false, false);
        click->loopComplete = clickLoopComplete;
    }
}

}  // namespace

Screen& View::screen()
{
    // The reference is to a heap object that is not destroyed as the program ends.
    static Ref<Screen>& screen = *new Ref<Screen>();
    if (!screen) {
        screen = make<Screen>();
        screen->rootLayout->onTouch().add(showClick);
    }
    return *screen;
}
