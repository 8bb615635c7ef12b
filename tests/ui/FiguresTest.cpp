/*
 * Checks how skeletons, roles, card art and timeline clips load, play and end, by stepping frames
 * and reading callbacks, child counts and positions. Figures may take frames to load, so a test
 * asks for one and then steps until a callback or an armature tells that it has come. The managers
 * are static and keep what they loaded between tests: a test that needs a real load removes the
 * armature first, and a static hook is set back to null after use. What is shown hangs in the
 * fixture's container, whose child count tells when it has gone.
 */
#include "UiTest.h"
#include "core/figure/CardManager.h"
#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/Core.h"
#include "core/timeline/TimerLineManager.h"
#include "engine/display/shapes.h"

namespace {

struct FiguresTest : UiTest {
    ~FiguresTest() override { stage->destroy(); }

    // Steps up to 300 frames and stops as soon as the condition holds. The condition is asked
    // before each frame and once more at the end, so one that comes true in the 300th frame still
    // counts. It runs at least twice and therefore must not change anything.
    bool until(const std::function<bool()>& happened)
    {
        for (int i = 0; i < 300 && !happened(); ++i) frames(1);
        return happened();
    }

    // A new container for each test, put on the shared stage before the test body runs. The
    // destructor destroys it, so a failed test leaves nothing on the stage for the next one.
    Ref<engine::Container> stage = [] {
        auto made = make<engine::Container>();
        engine::Stage::instance().add(made);
        return made;
    }();
};

}  // namespace

TEST_F(FiguresTest, AOneShotEffectGoesWhenItHasPlayed)
{
    // The Ref keeps the object alive after the stage has let go of it, so destroyed() can still be
    // read.
    Ref<SkeletonSprite> effect = SkeletonManager::showEffect("UI_Effect2|UI_click", stage.get(), 10, 20, false);
    ASSERT_TRUE(until([&] { return bool(effect->armature()); }));
    frames(5);
    effect->initRes("UI_Effect2|UI_click");  // again, before its end
    frames(5);
    EXPECT_FALSE(effect->destroyed());
    EXPECT_TRUE(until([&] { return effect->destroyed(); }));
    EXPECT_EQ(stage->childCount(), 0u);
}

TEST_F(FiguresTest, TheLogTellsWhatTookTimeAndWhatFailed)
{
    // Without this the skeleton could still be there from an earlier test, and there would be no
    // parsing to time.
    SkeletonManager::removeArmature("A0001");
    testing::internal::CaptureStderr();
    bool isReady = false;
    SkeletonManager::loadRes({"A0001|idle", "nobody|idle"}, [&] { isReady = true; });
    // This expects and does not assert: returning here would leave stderr captured. The callback
    // has to come although one of the two names cannot be loaded.
    EXPECT_TRUE(until([&] { return isReady; }));
    const std::string log = testing::internal::GetCapturedStderr();
    // The label and the suffix are joined before the search, so the first text looked for is
    // "png解析用时:".
    for (const char* label : {"png解析", "纹理解析", "A0001解析", "加载时间:"})
        EXPECT_NE(log.find(label + std::string("用时:")), log.npos) << label;
    EXPECT_NE(log.find("nobody/bone.sp加载失败"), log.npos);
}

TEST_F(FiguresTest, TheLastRequestShows)
{
    SkeletonManager::removeArmature("A0001");
    auto sprite = make<SkeletonSprite>(), destroyed = make<SkeletonSprite>();
    std::string told;
    // Three requests are under way at once: one whose sprite is destroyed before the answer, one
    // that is replaced, and the one that counts. Only the last may run its callback.
    destroyed->initRes("A0001|idle", [&] { told += "destroyed "; });
    sprite->initRes("A0001|idle", [&] { told += "A "; });
    sprite->initRes(
        "B0002|atk", [&] { told += "B "; }, true, false);
    // The sprite has no armature yet, so the mirroring must be remembered and applied when one
    // comes. The scale of -1 below checks that.
    sprite->mirror(true);
    destroyed->destroy();
    stage->add(sprite);
    // Waiting for A0001 as well makes the check of the callbacks mean something. If B0002 came
    // first, "B " alone would prove nothing about a late answer for A0001.
    ASSERT_TRUE(until([&] { return SkeletonManager::check("A0001") && sprite->armature(); }));
    EXPECT_EQ(told, "B ");
    EXPECT_EQ(sprite->armature()->scaleX(), -1);

    SkeletonManager::removeAll();  // what is on the screen stays
    EXPECT_FALSE(SkeletonManager::check("B0002"));
    frames(5);
    EXPECT_FALSE(sprite->boundsIn(nullptr).empty());

    told.clear();
    // A request that fails still runs its callback, and the figure shown before it is taken away.
    sprite->initRes("nobody|idle", [&] { told += "nobody "; });
    ASSERT_TRUE(until([&] { return !told.empty(); }));
    EXPECT_FALSE(sprite->armature());
}

TEST_F(FiguresTest, WhatIsAskedForTwiceWhileItLoadsPlaysWhenItHasCome)
{
    SkeletonManager::removeArmature("A0001");
    auto sprite = make<SkeletonSprite>();
    stage->add(sprite);
    sprite->initRes("UI_Effect2|UI_click", {}, true, false);
    ASSERT_TRUE(until([&] { return bool(sprite->armature()); }));
    // Kept to tell the old skeleton from the new one: an end that is told while the old one still
    // shows would fail the comparison in loopComplete.
    const Ref<engine::Skeleton> before = sprite->armature();
    sprite->stop();  // or it could end meanwhile
    int ends = 0;
    sprite->loopComplete = [&](SkeletonSprite&) {
        EXPECT_NE(sprite->armature(), before);
        ++ends;
    };
    // The second request comes while the first is loading. The two must result in one playing,
    // hence a single end, after which the sprite destroys itself.
    sprite->initRes("A0001|atk");
    sprite->initRes("A0001|atk");
    EXPECT_TRUE(until([&] { return sprite->destroyed(); }));
    EXPECT_EQ(ends, 1);
}

TEST_F(FiguresTest, ARoleComesBackToIdle)
{
    auto role = make<Role>();
    std::string told;
    role->doAction(Role::ATK, [&] { told += "early "; });
    // std::exchange reads the log and empties it in one step, so the next check sees just what
    // came after this one.
    EXPECT_EQ(std::exchange(told, ""), "early ");  // nobody waits for a figure that is not there
    role->initRes("A0001|idle", {}, true, false);
    stage->add(role);
    ASSERT_TRUE(until([&] { return bool(role->armature()); }));

    role->doAction(Role::ATK, [&] { told += "atk "; });
    // The last argument puts this action behind the running one, where a plain doAction() replaces
    // it, as ULT and DAMAGED show below.
    role->doAction(
        Role::ATK2, [&] { told += "atk2 "; }, false, true);
    // An action that the skeleton does not have answers at once and leaves both the running and
    // the waiting one alone.
    role->doAction("nothing", [&] { told += "nothing "; });
    EXPECT_EQ(std::exchange(told, ""), "nothing ");
    ASSERT_TRUE(until([&] { return !told.empty(); }));
    // The first answer is that of ATK. By the time it is told, the waiting ATK2 already plays.
    EXPECT_EQ(role->curAni(), "atk2");
    ASSERT_TRUE(until([&] { return role->curAni() == "idle"; }));
    // Long enough for a callback that was wrongly kept to be told again.
    frames(100);
    EXPECT_EQ(std::exchange(told, ""), "atk atk2 ");  // each once

    role->doAction(Role::ULT, [&] { told += "ult "; });
    role->doAction(Role::DAMAGED);
    EXPECT_EQ(told, "ult ");  // another took its place
    // The choice is random, so it is made 20 times. Neither idle nor the action that is playing
    // may be picked.
    for (int i = 0; i < 20; ++i) {
        const std::string before = role->curAni();
        role->randomAction();
        EXPECT_TRUE(role->curAni() != "idle" && role->curAni() != before);
    }
}

TEST_F(FiguresTest, AStoppedRoleMovesWithItsNextSkeleton)
{
    auto role = make<Role>();
    int skeletons = 0;
    for (const char* name : {"A0001|idle", "B0002|idle"}) {
        // Stops the role in the second round, when it has a skeleton. The one that replaces it has
        // to run all the same.
        if (skeletons > 0) role->stop();
        const int before = skeletons;
        role->initRes(
            name, [&] { ++skeletons; }, true, false);
        ASSERT_TRUE(until([&] { return skeletons > before; }));
        EXPECT_TRUE(role->armature()->running()) << name;
    }
    int ends = 0;
    role->doAction(Role::STAND, [&] { ++ends; });
    // STAND may end more than once in 200 frames, but its callback belongs to one request and runs
    // once.
    frames(200);
    EXPECT_EQ(ends, 1);
}

TEST_F(FiguresTest, AnEffectThatIsMissingIsOverAtOnce)
{
    // One name has no skeleton, the other has a skeleton without that animation. The latter stands
    // here twice because the skeleton may already be loaded the second time, and the end must be
    // told then too.
    for (const char* name : {"nobody|idle", "UI_Effect2|nothing", "UI_Effect2|nothing"}) {
        SkeletonManager::showEffect(name, stage.get(), 0, 0, false);
        EXPECT_TRUE(until([&] { return stage->childCount() == 0; })) << name;

        // One that is used again and again, as the click is.
        int ends = 0;
        Ref<SkeletonSprite> kept = SkeletonManager::showEffect(name, stage.get(), 0, 0, false, false);
        // Set after showEffect() has returned, so even an effect that is over at once must tell
        // its end later and not from inside that call. Stopping here keeps the end from being told
        // again in the following frames.
        kept->loopComplete = [&] {
            kept->stop();
            ++ends;
        };
        EXPECT_TRUE(until([&] { return ends == 1; })) << name;
        // Starting again tells exactly one more end, although there is nothing to play.
        kept->start();
        frames(5);
        EXPECT_EQ(ends, 2) << name;
        kept->destroy();
    }
}

TEST_F(FiguresTest, CardArtIsLoadedOnceAndFailuresAnswerToo)
{
    int answers = 0;
    const auto count = [&] { ++answers; };
    CardManager::loadCards({"A0001", "nobody", "A0001"}, false, count);
    // The callback must not run from inside loadCards(). The three names, one unknown and one
    // repeated, are answered by a single call.
    EXPECT_EQ(answers, 0);
    ASSERT_TRUE(until([&] { return answers > 0; }));
    EXPECT_TRUE(CardManager::existCard("A0001", false));
    // The flag tells two kinds of art of the same card apart; loading one does not make the other
    // exist.
    EXPECT_FALSE(CardManager::existCard("A0001", true));
    EXPECT_FALSE(CardManager::existCard("nobody", false));
    CardManager::removeCard("A0001", false);  // art is kept, unless somebody says otherwise
    // The art was kept, so this answers before it returns: one answer for the list and one here
    // make 2.
    CardManager::loadCard("A0001", false, count);
    EXPECT_EQ(answers, 2);
    CardManager::keepsArt = [] { return false; };
    CardManager::removeCard("A0001", false);
    EXPECT_FALSE(CardManager::existCard("A0001", false));
    // The hook is static and would decide for later tests too.
    CardManager::keepsArt = nullptr;
}

TEST_F(FiguresTest, Timelines)
{
    std::string keys = R"(<frame fromFrame="1" duration="1"><transform x="480" rotation="-45" evil="1"/></frame>
                                <frame fromFrame="1" duration="2"><transform x="240"/></frame>
                                <frame fromFrame="3" duration="4"><transform y="80"/></frame>)";
    // Builds a clip around whatever keys holds at the time of the call. It is captured by
    // reference, so the assignment further down changes the later clips.
    const auto clip = [&](const std::string& attributes) {
        return Xml::parse("<all><mc " + attributes + R"(><layout type="image" res="btn_gold_n">)" + keys +
                          "</layout></mc></all>");
    };
    const auto picture = [&] { return static_cast<engine::Container*>(stage->child(size_t(0)))->child(size_t(0)); };

    ASSERT_EQ(TimerLineManager::addMCXml(clip("scaleX='0'"), stage.get()).size(), 1u);
    frames(1);
    EXPECT_EQ(picture()->x(), 480);
    EXPECT_NEAR(picture()->rotation(), -M_PI / 4, 1e-9);
    // The clip lasts 1 + 2 + 4 = 7 frames. After the first at 480, x goes to 240 in two steps of
    // 120, then y rises to 80 in four steps of 20. A key that leaves out an attribute keeps its
    // value, so x stays at 240.
    struct {
        double x, y;
    } rows[] = {{360, 0}, {240, 0}, {240, 20}, {240, 40}, {240, 60}, {240, 80}};
    for (const auto& row : rows) {
        frames(1);
        EXPECT_EQ(picture()->x(), row.x);
        EXPECT_EQ(picture()->y(), row.y);
    }
    EXPECT_EQ(stage->childCount(), 1u);
    // The seven frames have been shown, and the eighth step removes the clip.
    frames(1);
    EXPECT_EQ(stage->childCount(), 0u);

    keys = R"(<frame fromFrame="1" duration="1"><transform x="480"/></frame>
              <frame fromFrame="1" duration="6"><transform x="240" y="80"/></frame>)";
    const int loops = TimerLineManager::addMCXml(clip("loop='3'"), stage.get(), "", true)[0];
    frames(2);
    // In the second frame x has gone a sixth of the way from 480 to 240, which is 440. Mirrored on
    // a width of 640, the picture, 96 wide, stands at 640 - 96 - 440 = 104.
    EXPECT_EQ(picture()->x(), 640 - 96 - 480 + 40);
    const int endless = TimerLineManager::addMCXml(clip("loop='-1'"), stage.get())[0];
    // With the two frames before, this makes 22: three rounds of 7 and the step that removes the
    // clip. Only the endless one is left, and removeMC() answers false for a clip that has already
    // gone.
    frames(7 * 3 - 1);
    EXPECT_EQ(stage->childCount(), 1u);
    EXPECT_FALSE(TimerLineManager::removeMC(loops));
    frames(100);
    EXPECT_TRUE(TimerLineManager::removeMC(endless));
    EXPECT_EQ(stage->childCount(), 0u);

    // The second round shows that clips can be added and played again after Core::clear().
    for (int login = 0; login < 2; ++login) {
        TimerLineManager::addMCXml(clip("loop='-1'"), stage.get());
        frames(2);
        EXPECT_EQ(stage->childCount(), 1u);
        Core::clear();
        EXPECT_EQ(stage->childCount(), 0u);
    }
}

TEST_F(FiguresTest, WhatGrowsAboutItsMiddleDoesSoMirroredToo)
{
    // The middle is at 400 in every key: 352 + 96 / 2, then 256 + 3 * 96 / 2. The last key names
    // no scale and keeps 3. Halfway to the second key x is 304 and the scale 2, again 304 + 96 =
    // 400.
    TimerLineManager::addMCXml(Xml::parse(R"(<all><mc><layout type="image" res="btn_gold_n">
        <frame fromFrame="1" duration="1"><transform x="352"/></frame>
        <frame fromFrame="2" duration="2"><transform x="256" scaleX="3"/></frame>
        <frame fromFrame="4" duration="2"><transform x="256"/></frame></layout></mc></all>)"),
                               stage.get(), "", true);
    for (frames(1); stage->childCount() > 0; frames(1)) {
        const engine::Rect box = stage->child(size_t(0))->boundsIn(stage.get());
        EXPECT_EQ(box.x + box.width / 2, 640 - 400);
    }
}

TEST_F(FiguresTest, ACardIsMirroredWhenItsArtIsThere)
{
    auto card = make<engine::Image>();
    Callback<void()> loaded;
    // Stands in for a loader: the test keeps the callback and decides itself when the art is
    // there.
    TimerLineManager::makeCard = [&](const std::string&, Callback<void()> ready) {
        loaded = ready;
        return card;
    };
    TimerLineManager::addMCXml(Xml::parse(R"(<all><mc loop="-1"><layout type="card" res="A0001">
        <frame fromFrame="1" duration="1"><transform x="200"/></frame></layout></mc></all>)"),
                               stage.get(), "", true);
    TimerLineManager::makeCard = nullptr;
    frames(2);
    EXPECT_EQ(stage->childCount(), 0u);
    // The order matters. The card needs its size before loaded() tells the clip, since the
    // mirrored place is 640 - 200 - 100 = 340; with no width yet it would be 440.
    card->texture(engine::Texture::ofColour(100, 50, 0xFFFFFF));
    card->fitTexture();
    loaded();
    frames(3);
    EXPECT_EQ(card->x(), 640 - 200 - 100);
}
