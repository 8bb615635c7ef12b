#include "core/mvc/registry.h"

#include <map>
#include <stdexcept>

#include "bag/CompoundView.h"
#include "battle/BattleView.h"
#include "charge/ChargeBaseView.h"
#include "core/alert/dialogs.h"
#include "core/log/Log.h"
#include "core/mvc/Core.h"
#include "login/AccountInputView.h"
#include "login/LoginController.h"
#include "login/LoginUIView.h"
#include "login/PlayerController.h"
#include "login/ServerListView.h"
#include "midas/MidasBaseView.h"
#include "player/CommonController.h"
#include "player/HumanController.h"
#include "pve/PveController.h"
#include "rewards/GetBonesView.h"
#include "secr/CharGetNewView.h"
#include "secr/SecrController.h"
#include "secr/SpiritEquipView.h"
#include "town/MainSceneView.h"
#include "town/MainView.h"

// What is behind each getter. The rows below are complete: a new screen or controller only needs its
// header included here, in name order.

namespace {

template <class T>
concept Written = (sizeof(T) > 0);

// What stands for every screen whose class is not there yet.
struct NotWritten : IView {
    void show() override { Log::info("This screen is not written yet."); }
    void close() override {}
};

template <class T> T& instance()
{
    if constexpr (Written<T>)
        return Core::createObject<T>();
    else
        throw std::logic_error("this class is not written yet, or its header is missing in registry.cpp");
}

template <class T> IView& mediator() { return Core::createObject<std::conditional_t<Written<T>, T, NotWritten>>(); }

std::map<std::string_view, IView& (*)()>& mediators()
{
    static std::map<std::string_view, IView& (*)()> byGetter;
    return byGetter;
}

}  // namespace

IView* View::find(std::string_view getter)
{
    auto found = mediators().find(getter);
    return found == mediators().end() ? nullptr : &found->second();
}

#define SCREEN(getter, Class)                                                                                                    \
    Class& View::getter() { return instance<Class>(); }                                                                          \
    static const bool getter##IsListed = mediators().emplace(#getter, mediator<Class>).second;

#define CONTROLLER(getter, Class)                                                                                                \
    Class& Controller::getter() { return instance<Class>(); }

// login
SCREEN(accountInputView, AccountInputView)
SCREEN(serverListView, ServerListView)
SCREEN(login, LoginUIView)
SCREEN(accountInput, AccountInputView)
CONTROLLER(player, PlayerController)
CONTROLLER(human, HumanController)
CONTROLLER(login, LoginController)
CONTROLLER(common, CommonController)

// secr
SCREEN(charListView, CharListView)
SCREEN(charSelect, CharSelectView)
SCREEN(charBaseView, CharBaseView)
SCREEN(stateDataView, StateDataView)
SCREEN(charGetNewView, CharGetNewView)
SCREEN(charStateUpitemView, CharStateUpitemView)
SCREEN(spiritEquipView, SpiritEquipView)
SCREEN(charEquipmentUpView, CharEquipmentUpView)
SCREEN(charStateUseexpView, CharStateUseexpView)
SCREEN(charRankupResultView, CharRankupResultView)
SCREEN(charStarupResultView, CharStarupResultView)
CONTROLLER(secr, SecrController)

// town
SCREEN(changeFaceView, ChangeFaceView)
SCREEN(tipsNormalCharView, TipsNormalCharView)
SCREEN(baseDialogView, BaseDialogView)
SCREEN(buyOKBaseView, BuyOKBaseView)
SCREEN(messageBoxView, MessageBoxView)
SCREEN(tipsSkyBoxView, TipsSkyBoxView)
SCREEN(changeNameView, ChangeNameView)
SCREEN(selectIconView, SelectIconView)
SCREEN(mainView, MainView)
SCREEN(mainScene, MainSceneView)
SCREEN(company, CompanyView)
SCREEN(missionView, MissionView)
SCREEN(companyLevelupView, CompanyLevelupView)
SCREEN(systemOptionView, SystemOptionView)
SCREEN(changeBorder, ChangeFrameView)
CONTROLLER(task, TaskController)
CONTROLLER(todo, TodoController)
CONTROLLER(company, CompanyController)

// battle
SCREEN(battle, BattleView)
SCREEN(battleResult, BattleResultView)
SCREEN(battleReportPlayView, BattleReportView)
SCREEN(dataCompare, DataCompareView)
CONTROLLER(battle, BattleControler)

// pve
SCREEN(stageSweepView, StageSweepView)
SCREEN(stagemap, StageMapView)
SCREEN(stageinfo, StageInfoView)
SCREEN(stageparty, StagePartyView)
SCREEN(getStageView, GetStageView)
SCREEN(events0BaseView, Events0BaseView)
SCREEN(eventsDifficultView, EventsDifficultView)
SCREEN(events0MiniinfoView, Events0MiniinfoView)
SCREEN(events1BaseView, Events1BaseView)
SCREEN(events1MiniinfoView, Events1MiniinfoView)
SCREEN(pveDeploy, ArenaSetPartyView)
SCREEN(skyscraperMapView, SkyscraperMapView)
SCREEN(skyscraperStageInfoView, SkyscraperStageInfoView)
CONTROLLER(pve, PveController)
CONTROLLER(raidweek, RaidweekController)
CONTROLLER(tower, TowerController)

// bag
SCREEN(enchantSelectView, EnchantSelectView)
SCREEN(enchantBaseView, EnchantBaseView)
SCREEN(bagView, BagView)
SCREEN(sell, ItemSalesView)
SCREEN(itemInfoView, ItemInfoView)
SCREEN(itemUseView, ItemUseView)
SCREEN(compoundView, CompoundView)
SCREEN(pieceCompoundView, PieceCompoundView)
CONTROLLER(item, ItemController)

// arena
SCREEN(arenaView, ArenaBaseView)
SCREEN(arenaReplay, ArenaReplayView)
SCREEN(arenaReplayMenu, ArenaReplayMenuView)
SCREEN(arenaRule, ArenaRuleView)
SCREEN(arenaCompanyTips, TipsArenaCharView)
CONTROLLER(arena, ArenaController)

// rank
SCREEN(rankingBaseView, RankingBaseView)
CONTROLLER(rank, RankController)

// guild
SCREEN(guildMemberInfoView, GuildMemberInfoView)
SCREEN(guildMainInfoView, GuildMainInfoView)
SCREEN(guildApplyInfoView, GuildApplyInfoView)
SCREEN(guildView, GuildView)
SCREEN(guildMainView, GuildMainView)
SCREEN(guildMenuView, GuildMenuView)
SCREEN(guildVisitBonusView, GuildVisitBonusView)
SCREEN(guildGuildOptionView, GuildGuildOptionView)
SCREEN(guildGuildmemberView, GuildGuildmemberView)
SCREEN(guildChangeMessageView, GuildChangeMessageView)
SCREEN(guildGuildApplyView, GuildGuildApplyView)
SCREEN(guildVisitView, GuildVisitView)
SCREEN(guildLogView, GuildLogView)
SCREEN(guildAllMailView, GuildAllMailView)
CONTROLLER(guild, GuildController)

// mail
SCREEN(mail, MailListView)
SCREEN(mailLetter, MailLetterView)
CONTROLLER(mail, MailController)

// chat
SCREEN(talkBox, TalkBoxView)
SCREEN(blackList, BlackListView)
CONTROLLER(chat, ChatController)

// shop
SCREEN(shopBaseView, ShopBaseView)
SCREEN(shopBuyView, ShopBuyView)
SCREEN(shopSalesView, ShopSalesView)
CONTROLLER(shop, ShopController)

// charge
SCREEN(chargeBaseView, ChargeBaseView)
CONTROLLER(charge, ChargeController)

// midas
SCREEN(midasBaseView, MidasBaseView)
CONTROLLER(gold, GoldController)

// luckydraw
SCREEN(luckydrawBaseView, LuckydrawBaseView)
SCREEN(luckydrawResultView, LuckydrawResultView)
CONTROLLER(bonus, BonusController)

// sign
SCREEN(loginbonusBaseView, LoginbonusBaseView)
CONTROLLER(sign, SignControll)

// activity
SCREEN(inputGiftView, InputGiftView)
SCREEN(activitiesView, ActivitiesView)
CONTROLLER(activity, ActivityController)

// rewards
SCREEN(getBonesView, GetBonesView)
