#include "core/mvc/Core.h"

#include <gtest/gtest.h>

#include <optional>
#include <sstream>

#include "core/mvc/registry.h"

namespace {

struct Listener : engine::Object {
    explicit Listener(std::string name, std::string& heard) : name(std::move(name)), heard(heard) {}
    void hear(Notification& note)
    {
        heard += name + note.args[0].text();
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
    for (auto& listener : {a, b, c, a}) Core::subscribeNotification(number, {listener, &Listener::hear});
    Core::sendNotification(number, {}, {}, {1});
    EXPECT_EQ(heard, "c1b2a3");

    // What changes during a delivery.
    heard.clear();
    auto d = make<Listener>("d", heard);
    c->onHear = [&] {
        Core::unsubscribeNotification(number, {c, &Listener::hear});
        Core::unsubscribeNotification(number, {b, &Listener::hear});
        Core::subscribeNotification(number, {d, &Listener::hear});
    };
    Core::sendNotification(number, {}, {}, {1});
    EXPECT_EQ(heard, "c1a2");
    heard.clear();
    Core::sendNotification(number, {}, {}, {1});
    EXPECT_EQ(heard, "d1a2");
}

TEST(Notifications, ANewObserverMayStandWhereAnEndedOneStood)
{
    std::string heard;
    std::optional<Listener> place;
    for (const char* name : {"ended", "new"}) {
        place.emplace(name, heard);
        Core::subscribeNotification(number, {&*place, &Listener::hear});
    }
    Core::sendNotification(number);
    EXPECT_EQ(heard, "new");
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
    EXPECT_FALSE(View::find("Mail"));
}

namespace {
struct Counter : IController {
    void init() override { ++inits; }
    void destory() override
    {
        ++destories;
        throw std::runtime_error("and the others go on");
    }
    int inits = 0, destories = 0;
};
struct Other : Counter {};
}  // namespace

TEST(Pool, ControllersAreMadeOnceAndReset)
{
    EXPECT_EQ(&Core::createObject<Counter>(), &Core::createObject<Counter>());
    Core::createObject<Other>();
    Core::clear();
    Core::clear();
    EXPECT_EQ(Core::createObject<Counter>().inits, 1);
    EXPECT_EQ(Core::createObject<Counter>().destories, 2);
    EXPECT_EQ(Core::createObject<Other>().destories, 2);
}
