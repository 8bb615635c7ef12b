/*
 * Drives scenes through the View and checks how a background wider than the window follows a
 * finger, how a glide ends or is stopped, and what a switch does to the scene that was current. A
 * SceneView holds one Scene and hands it out as its content, so show() puts that scene on the
 * screen, and finger() and frames() then move it. The screen outlives a test, so each one ends by
 * setting an empty background with true, which destroys the scene still current.
 */
#include "UiTest.h"
#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"

namespace {

struct Scene : BaseScene {
    void configUI() override { loadBackGound("Map_10000", true); }
    using BaseScene::addTween;
    // Negative for a background wider than the window: at this x the right edges of both meet, so
    // the scene's x runs from here up to 0.
    double leftmost() const { return Global::WIN_WIDTH - background->width(); }
};

struct SceneView : IView {
    void show() override { View::switchScene(*this); }
    void close() override { ++closings; }
    engine::DisplayObject* content() override { return scene.get(); }
    Ref<Scene> scene = make<Scene>();
    int closings = 0;
};

}  // namespace

TEST_F(UiTest, AWideSceneIsDraggedAndGlidesOn)
{
    auto view = make<SceneView>();
    view->show();
    Scene& scene = *view->scene;
    const double start = scene.x();
    EXPECT_EQ(start, toInt(scene.leftmost() / 2));
    finger({{300, 600}, {310, 600}, {330, 600}, {342, 600}});
    EXPECT_EQ(scene.x(), start + 30);  // one step behind the finger
    frames(30);
    // The last move was 342 - 330 = 12, and the glide adds five times that, 60, to the 30 already
    // dragged.
    EXPECT_EQ(scene.x(), start + 30 + 12 * 5);

    finger({{300, 600}, {500, 600}, {900, 600}, {1700, 600}});
    // However far the finger goes to the right, x is held at 0, where the left edges meet.
    EXPECT_EQ(scene.x(), 0);
    int arrivals = 0;
    scene.addTween(-100, [&] { ++arrivals; });
    frames(5);
    finger({{300, 600}});  // which stops it
    frames(30);
    EXPECT_GT(scene.x(), -100);
    scene.addTween(-100, [&] { ++arrivals; });
    frames(30);
    EXPECT_EQ(scene.x(), -100);
    // Only the second tween arrived; the one stopped by the touch never ran its callback.
    EXPECT_EQ(arrivals, 1);

    auto other = make<SceneView>();
    // With the view set as owner, the switch closes it once and takes the old scene off its parent
    // without destroying it.
    scene.owner = view.get();
    other->show();
    EXPECT_EQ(View::screen().currentBg(), other->scene);
    EXPECT_EQ(view->closings, 1);
    EXPECT_FALSE(scene.parent());
    EXPECT_FALSE(scene.destroyed());
    View::screen().setCurrentBackGround({}, true);
    EXPECT_TRUE(other->scene->destroyed());
}

TEST_F(UiTest, EveryTouchShowsOneClick)
{
    auto view = make<SceneView>();
    view->show();
    const auto clicks = [] {
        int count = 0;
        for (size_t i = 0; i < View::screen().rootLayout->childCount(); ++i)
            count += dynamic_cast<SkeletonSprite*>(View::screen().rootLayout->child(i)) != nullptr;
        return count;
    };
    // Clicks left from earlier touches must fade first, or they would be counted below; the limit
    // of 200 frames keeps a click that stays from hanging the test.
    for (int i = 0; i < 200 && clicks() > 0; ++i) frames(1);
    finger({{100, 100}, {120, 100}});
    finger({{200, 200}});
    EXPECT_EQ(clicks(), 2);
    for (int i = 0; i < 200 && clicks() > 0; ++i) frames(1);
    EXPECT_EQ(clicks(), 0);
    View::screen().setCurrentBackGround({}, true);
}
