/*
 * Exercises the shared services of Core: notifications to observers, the list of callbacks run in
 * each frame, the lookup of views by name and the pool of controllers. The tests concentrate on
 * changes made while a list is being walked and on callbacks that throw. Core's state is static
 * and outlasts a test, so the frame list tests end with Core::clear().
 */
#include "core/mvc/Core.h"

#include <gtest/gtest.h>

#include <optional>
#include <sstream>

#include "core/mvc/registry.h"
#include "engine/base/Loop.h"

namespace {

struct Listener : engine::Object {
    explicit Listener(std::string name, std::string& heard) : name(std::move(name)), heard(heard) {}
    void hear(Notification& note)
    {
        heard += name + note.args[0].text();
        // Raises the argument in the record itself, so the next observer hears a number one
        // higher. The digits in the heard text thereby prove both the order and the sharing.
        note.args.set(0, note.args[0].integer() + 1);
        if (onHear) onHear();
    }
    std::string name;
    std::string& heard;
    Callback<void()> onHear;
};

constexpr uint32_t number = NotificationConst::OPEN_MAIL;

}  // namespace

TEST(Notifications, TheNewestObserverIsFirstAndAllShareOneRecord)
{
    std::string heard;
    auto a = make<Listener>("a", heard), b = make<Listener>("b", heard), c = make<Listener>("c", heard);
    // The second subscription of a is ignored and does not move it: a stays the oldest and is
    // heard last, as "a3". Had it moved to the front, the text would begin with "a1".
    for (auto& listener : {a, b, c, a}) Core::subscribeNotification(number, {listener, &Listener::hear});
    notify(number, 1);
    EXPECT_EQ(heard, "c1b2a3");

    // What changes during a delivery.
    heard.clear();
    auto d = make<Listener>("d", heard);
    // c is heard first and changes the list during its own delivery. b, removed before its turn,
    // is skipped, while d, added meanwhile, waits for the next notification. Hence "c1a2" now and
    // "d1a2" afterwards.
    c->onHear = [&] {
        Core::unsubscribeNotification(number, {c, &Listener::hear});
        Core::unsubscribeNotification(number, {b, &Listener::hear});
        Core::subscribeNotification(number, {d, &Listener::hear});
    };
    notify(number, 1);
    EXPECT_EQ(heard, "c1a2");
    heard.clear();
    notify(number, 1);
    EXPECT_EQ(heard, "d1a2");
}

TEST(Notifications, ANewObserverMayStandWhereAnEndedOneStood)
{
    std::string heard;
    std::optional<Listener> place;
    for (const char* name : {"ended", "new"}) {
        // emplace() ends the old listener and builds the new one at the same address. Comparing
        // addresses alone would take the new subscription for a duplicate, or call the ended
        // listener through it.
        place.emplace(name, heard);
        Core::subscribeNotification(number, {&*place, &Listener::hear});
    }
    // Without arguments the text added after the name is empty, so "new" stands alone.
    notify(number);
    EXPECT_EQ(heard, "new");
}

TEST(FrameList, IsReadByPosition)
{
    std::string ran;
    Core::FrameCallback p, q = [&] { ran += "q"; }, r = [&] { ran += "r"; };
    p = [&] {
        ran += "p";
        Core::removeFromFrameProcessList(p);
    };
    // The second q is a duplicate and is ignored, leaving p, q, r. In the first frame p removes
    // itself at position 0, q slides into that place, and the walk goes on at position 1 with r.
    // So q misses one frame, and the second frame runs q and r.
    for (auto& callback : {p, q, r, q}) Core::addToFrameProcessList(callback);
    engine::Loop::instance().step(0.03);
    EXPECT_EQ(ran, "pr");
    engine::Loop::instance().step(0.03);
    EXPECT_EQ(ran, "prqr");
    // The callbacks refer to variables of this test and must not stay listed after it.
    Core::clear();
}

TEST(FrameList, AnErrorEndsOneCallbackAndIsReportedOnceASecond)
{
    engine::Clock::Manual clock;
    int reports = 0, frames = 0;
    engine::setErrorHandler([&](const std::string&, const std::string&) { ++reports; });
    Core::addToFrameProcessList([] { throw std::runtime_error("broken effect"); });
    Core::addToFrameProcessList([&](int32_t ms) {
        // The callback receives milliseconds that start at 0 in the first frame, because the clock
        // moves after the step. The last of the 25 frames sees 2400.
        EXPECT_EQ(ms, frames * 100);
        ++frames;
    });
    for (int i = 0; i < 25; ++i) {
        engine::Loop::instance().step(0.1);
        clock.advance(100);
    }
    EXPECT_EQ(frames, 25);
    // The broken callback throws in all 25 frames, but reports are due at 0, 1000 and 2000 ms,
    // which makes 3. The callback behind it still runs in each frame.
    EXPECT_EQ(reports, 3);
    Core::clear();
    engine::setErrorHandler(nullptr);
}

TEST(Registry, EveryScreenOfTheTutorialResolves)
{
    std::istringstream getters(
        "enchantSelectView enchantBaseView changeFaceView inputGiftView accountInputView tipsNormalCharView "
        "rankingBaseView activitiesView chargeBaseView baseDialogView buyOKBaseView messageBoxView serverListView "
        "tipsSkyBoxView getBonesView stageSweepView changeNameView midasBaseView guildMemberInfoView "
        "guildMainInfoView guildApplyInfoView guildView guildMainView selectIconView guildMenuView "
        "guildVisitBonusView guildGuildOptionView guildGuildmemberView guildChangeMessageView guildGuildApplyView "
        "guildVisitView guildLogView guildAllMailView mainView mainScene battle battleResult company login "
        "accountInput stagemap stageinfo charListView stageparty charSelect bagView sell charBaseView stateDataView "
        "missionView charGetNewView itemInfoView itemUseView charStateUpitemView spiritEquipView getStageView "
        "compoundView charEquipmentUpView charStateUseexpView pieceCompoundView mail shopBaseView mailLetter "
        "shopBuyView shopSalesView loginbonusBaseView luckydrawBaseView luckydrawResultView companyLevelupView "
        "events0BaseView eventsDifficultView events0MiniinfoView events1BaseView events1MiniinfoView "
        "charRankupResultView charStarupResultView arenaView arenaReplay arenaReplayMenu arenaRule pveDeploy "
        "skyscraperMapView skyscraperStageInfoView battleReportPlayView dataCompare arenaCompanyTips talkBox "
        "systemOptionView blackList changeBorder");
    for (std::string getter; getters >> getter;) EXPECT_TRUE(View::find(getter)) << getter;
    // Names must match in case too: "mail" is in the list above, "Mail" is not a view.
    EXPECT_FALSE(View::find("Mail"));
}

namespace {
struct Counter : IController {
    void init() override { ++inits; }
    void destory() override
    {
        ++destories;
        // Thrown after counting, so the test can tell that destory() was reached even though it
        // failed.
        throw std::runtime_error("and the others go on");
    }
    int inits = 0, destories = 0;
};
// A type of its own, so the pool keeps a separate object for it although it inherits from Counter.
struct Other : Counter {};
}  // namespace

TEST(Pool, ControllersAreMadeOnceAndReset)
{
    EXPECT_EQ(&Core::createObject<Counter>(), &Core::createObject<Counter>());
    Core::createObject<Other>();
    Core::clear();
    Core::clear();
    // clear() resets the pooled objects without replacing them: after two calls the same Counter
    // has been initialised once and destroyed twice. Other also reaches 2, so an error in one
    // destory() does not keep the rest from theirs.
    EXPECT_EQ(Core::createObject<Counter>().inits, 1);
    EXPECT_EQ(Core::createObject<Counter>().destories, 2);
    EXPECT_EQ(Core::createObject<Other>().destories, 2);
}
