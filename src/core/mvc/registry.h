#pragma once
#include <string_view>

#include "core/mvc/IView.h"

// The getters of all screens and controllers. Each returns the one instance, made on first use. To call
// it, include the class's own header; src/app/registry.cpp says what is behind each name.

class View {
public:
    static void show();            // the login screen, with everything else ended
    static void readyStartGame();  // a login is complete: the town opens, or what the player was doing goes on
    static void exitGame();        // the one way back from play to the login screen

    // By a getter's name, as the tutorial names screens; null when there is none of that name.
    static IView* find(std::string_view getter);

    // The layers on which everything stands; made by the first who asks.
    static class Screen& screen();

    // From the town to the battle, or back: closes all panels; the town brings its bars and its music.
    static void switchScene(IView& scene, bool isClearCurrentBg = false);

    // login
    static class AccountInputView& accountInputView();
    static class ServerListView& serverListView();
    static class LoginUIView& login();
    static class AccountInputView& accountInput();

    // secr
    static class CharListView& charListView();
    static class CharSelectView& charSelect();
    static class CharBaseView& charBaseView();
    static class StateDataView& stateDataView();
    static class CharGetNewView& charGetNewView();
    static class CharStateUpitemView& charStateUpitemView();
    static class SpiritEquipView& spiritEquipView();
    static class CharEquipmentUpView& charEquipmentUpView();
    static class CharStateUseexpView& charStateUseexpView();
    static class CharRankupResultView& charRankupResultView();
    static class CharStarupResultView& charStarupResultView();

    // town
    static class ChangeFaceView& changeFaceView();
    static class TipsNormalCharView& tipsNormalCharView();
    static class BaseDialogView& baseDialogView();
    static class BuyOKBaseView& buyOKBaseView();
    static class MessageBoxView& messageBoxView();
    static class TipsSkyBoxView& tipsSkyBoxView();
    static class ChangeNameView& changeNameView();
    static class SelectIconView& selectIconView();
    static class MainView& mainView();
    static class MainSceneView& mainScene();
    static class CompanyView& company();
    static class MissionView& missionView();
    static class CompanyLevelupView& companyLevelupView();
    static class SystemOptionView& systemOptionView();
    static class ChangeFrameView& changeBorder();

    // battle
    static class BattleView& battle();
    static class BattleResultView& battleResult();
    static class BattleReportView& battleReportPlayView();
    static class DataCompareView& dataCompare();

    // pve
    static class StageSweepView& stageSweepView();
    static class StageMapView& stagemap();
    static class StageInfoView& stageinfo();
    static class StagePartyView& stageparty();
    static class GetStageView& getStageView();
    static class Events0BaseView& events0BaseView();
    static class EventsDifficultView& eventsDifficultView();
    static class Events0MiniinfoView& events0MiniinfoView();
    static class Events1BaseView& events1BaseView();
    static class Events1MiniinfoView& events1MiniinfoView();
    static class ArenaSetPartyView& pveDeploy();
    static class SkyscraperMapView& skyscraperMapView();
    static class SkyscraperStageInfoView& skyscraperStageInfoView();

    // bag
    static class EnchantSelectView& enchantSelectView();
    static class EnchantBaseView& enchantBaseView();
    static class BagView& bagView();
    static class ItemSalesView& sell();
    static class ItemInfoView& itemInfoView();
    static class ItemUseView& itemUseView();
    static class CompoundView& compoundView();
    static class PieceCompoundView& pieceCompoundView();

    // arena
    static class ArenaBaseView& arenaView();
    static class ArenaReplayView& arenaReplay();
    static class ArenaReplayMenuView& arenaReplayMenu();
    static class ArenaRuleView& arenaRule();
    static class TipsArenaCharView& arenaCompanyTips();

    // rank
    static class RankingBaseView& rankingBaseView();

    // guild
    static class GuildMemberInfoView& guildMemberInfoView();
    static class GuildMainInfoView& guildMainInfoView();
    static class GuildApplyInfoView& guildApplyInfoView();
    static class GuildView& guildView();
    static class GuildMainView& guildMainView();
    static class GuildMenuView& guildMenuView();
    static class GuildVisitBonusView& guildVisitBonusView();
    static class GuildGuildOptionView& guildGuildOptionView();
    static class GuildGuildmemberView& guildGuildmemberView();
    static class GuildChangeMessageView& guildChangeMessageView();
    static class GuildGuildApplyView& guildGuildApplyView();
    static class GuildVisitView& guildVisitView();
    static class GuildLogView& guildLogView();
    static class GuildAllMailView& guildAllMailView();

    // mail
    static class MailListView& mail();
    static class MailLetterView& mailLetter();

    // chat
    static class TalkBoxView& talkBox();
    static class BlackListView& blackList();

    // shop
    static class ShopBaseView& shopBaseView();
    static class ShopBuyView& shopBuyView();
    static class ShopSalesView& shopSalesView();

    // charge
    static class ChargeBaseView& chargeBaseView();

    // midas
    static class MidasBaseView& midasBaseView();

    // luckydraw
    static class LuckydrawBaseView& luckydrawBaseView();
    static class LuckydrawResultView& luckydrawResultView();

    // sign
    static class LoginbonusBaseView& loginbonusBaseView();

    // activity
    static class InputGiftView& inputGiftView();
    static class ActivitiesView& activitiesView();

    // rewards
    static class GetBonesView& getBonesView();
};

class Controller {
public:
    // login
    static class PlayerController& player();
    static class HumanController& human();
    static class LoginController& login();
    static class CommonController& common();

    // secr
    static class SecrController& secr();

    // town
    static class TaskController& task();
    static class TodoController& todo();
    static class CompanyController& company();

    // battle
    static class BattleControler& battle();

    // pve
    static class PveController& pve();
    static class RaidweekController& raidweek();
    static class TowerController& tower();

    // bag
    static class ItemController& item();

    // arena
    static class ArenaController& arena();

    // rank
    static class RankController& rank();

    // guild
    static class GuildController& guild();

    // mail
    static class MailController& mail();

    // chat
    static class ChatController& chat();

    // shop
    static class ShopController& shop();

    // charge
    static class ChargeController& charge();

    // midas
    static class GoldController& gold();

    // luckydraw
    static class BonusController& bonus();

    // sign
    static class SignControll& sign();

    // activity
    static class ActivityController& activity();
};
