/*
 * Paints the arena's page and wires its buttons. ArenaBaseView passes in the rank, the opponents,
 * the tries and the wait, while the defence is read from SecrController. A click on an opponent's
 * button starts no fight here: it sends ARENA_CHANGE with the company, and the view decides
 * whether the challenge may go on. The handlers are set once in configUI(), and the other methods
 * may be called again with each new state.
 */
#include "features/arena/ArenaBasePanel.h"

#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "engine/display/Stage.h"
#include "features/arena/ArenaController.h"
#include "features/arena/ArenaMessage.h"
#include "features/arena/TipsArenaCharView.h"
#include "features/charge/VipCommonAlert.h"
#include "features/fight/BattleConst.h"
#include "features/party/ArenaSetPartyView.h"
#include "features/player/CommonController.h"
#include "features/pve/BattleSecrData.h"
#include "features/rank/RankController.h"
#include "features/secr/SecrController.h"
#include "features/shop/ShopBaseView.h"
#include "model/CommonConst.h"
#include "model/NewEventConst.h"
#include "model/ShopConst.h"
#include "widgets/parts.h"

void ArenaEnemyProxy::init()
{
    ArenaEnemyBaseProxy::init();
    face_ = make<SecretaryHeadProxy>(faceGroup);
    part("faceGroupProxy", face_);
    part("baseEnemy0_btnChallenge", btnChallenge);  // in all three
    // The handlers read data_ when they run, so they needn't be set again for a new opponent.
    btnChallenge->onClick = [this] { notify(NotificationConst::ARENA_CHANGE, Value::of(data_)); };
    faceGroup->onTap([this] {
        View::arenaCompanyTips().setData(data_);
        View::arenaCompanyTips().show();
    });
}

void ArenaEnemyProxy::setData(const CompanyInfoData& company)
{
    // The block may get another opponent while a finger is on it. Without this, a touch that began
    // on the old one could end as a challenge to the new one.
    if (data_.id != company.id) engine::Stage::instance().cancelTouchOn(targetGroup.get());
    data_ = company;
    nameText->text(company.name);
    enemyRank->text(getLang("rankNum", {company.rank}));
    enemyGs->text(getLang("CharGs", {company.battleForce}));
    face_->setData(company);
}

void ArenaBasePanel::configUI()
{
    panelEffectType = PanelEffect::zoom;
    // The companies are shown in the order of these blocks, and ArenaController has sorted them by
    // rank.
    for (const Ref<Group>& block : {baseMain_baseEnemy0, baseMain_baseEnemy1, baseMain_baseEnemy2})
        enemyList_.push_back(make<ArenaEnemyProxy>(block));
    part("enemyList", enemyList_);
    defence_ = make<Team>(*baseMain, "base_defencer");

    baseMain_btnChangepotion->onClick = [] { View::Any::pveDeploy().show(); };
    baseMain_btnReroll->onClick = [] { Controller::arena().ask(ArenaCGMessage::CG_ARENA_REFRESH); };
    baseMain_btnRecord->onClick = [this] { openRecords(); };
    baseMain_btnInfo->onClick = [] { View::Any::arenaRule().show(); };
    baseMain_btnRank->onClick = [] { Controller::rank().openRankPanel(RankConst::ID_201); };
    // ArenaBaseView::bought() tells the two purchases apart by the same keys that are passed here.
    baseMain_btnBuy->onClick = [] { VipCommonAlert::buyData(CommonConst::ARENA_BUY_RESULT); };
    baseMain_btn->onClick = [] { VipCommonAlert::buyData(CommonConst::ARENA_CD); };
    baseMain_btnChange->onClick = [] { View::shopBaseView().enter(ShopConst::SHOP_ID_5); };
}

void ArenaBasePanel::setData(int32_t curRank, const std::vector<CompanyInfoData>& companys)
{
    baseMain_rankNum->text(std::to_string(curRank));
    // A panel that isn't shown yet takes the formation in any case. If it is skipped here,
    // NOTIFY_PVP_DEPLOY_COMPLETE brings it later.
    if (!isShown() || !View::pveDeploy().isActive()) updateDeploy();  // what is being edited is not saved yet
    showEach(enemyList_, companys);
    updateRedDot();
}

bool ArenaBasePanel::updateRedDot()
{
    // Read before the dot is set, since the result is true just for the step from dark to lit. A
    // dot that was lit already gives false, which keeps the view from requesting the arena again
    // at each further event.
    const bool wasShown = baseMain_eventDot->visible();
    baseMain_eventDot->visible(Controller::common().getNoticeState(NewEventConst::ARENA_BATTLE_REPORT) == 1);
    return baseMain_eventDot->visible() && !wasShown;
}

// Members and power come from the same formation, so they have to be painted together.
void ArenaBasePanel::updateDeploy()
{
    const BattleSecrData& formation = Controller::secr().battleSecrData(BattleConst::TYPE_ARENA_DEFEND);
    defence_->showMembers(formation.getBattleSecrList());
    baseMain_mainGs->text(getLang("partyPower", {formation.getBattleSecrPower()}));
}

void ArenaBasePanel::updateMainChanceTxt(int32_t left, int32_t total)
{
    baseMain_mainChance->text(getLang("arenaTime", {left, total}));
    // Tries can be bought once none are left, and only where OPENVIP is 1.
    baseMain_btnBuy->visible(left <= 0 && Resource::settings.OPENVIP == 1);
}

// At 0 or less both the time and its button disappear, and the hidden text keeps its last value.
void ArenaBasePanel::updateCD(double seconds)
{
    baseMain_mainLasttime->visible(seconds > 0);
    baseMain_btn->visible(seconds > 0 && Resource::settings.OPENVIP == 1);
    if (seconds > 0) baseMain_mainLasttime->text(getLang("nextLastTime", {StringUtils::secondToString(seconds)}));
}

void ArenaBasePanel::openRecords()
{
    View::Any::arenaReplay().show();
    // The notice itself is cleared along with the dot, or the next updateRedDot() would light it
    // again.
    Controller::common().setNoticeState(NewEventConst::ARENA_BATTLE_REPORT, 0);
    baseMain_eventDot->visible(false);
}
