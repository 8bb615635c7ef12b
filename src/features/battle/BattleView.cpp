/*
 * Leads the player's battle from the data set beforehand to its result. show() makes a Battle from
 * that data; the battle then calls readyBattle and battleResult, while guide callbacks, taps and
 * the timer step_ carry control from one stage to the next. isEndTold_ makes sure that a battle's
 * end is handled once, whether it was fought out or left. A win waits for the server's answer
 * before its panel opens; a loss or a draw is shown at once.
 */
#include "features/battle/BattleView.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/bag/ItemController.h"
#include "features/battle/BattleControler.h"
#include "features/battle/BattleResultView.h"
#include "features/battle/BattleUI.h"
#include "features/guide/GuideManager.h"
#include "features/platform/Analytics.h"
#include "features/pve/PveController.h"
#include "features/pve/PveMessage.h"
#include "features/town/FunctionList.h"

using namespace BattleConst;

DEFINE_SCREEN(battle, BattleView)

namespace {

std::vector<TowerPetInfoData> towerUnits(const Battle& battle, int32_t camp)
{
    std::vector<TowerPetInfoData> units;
    for (const Fighter* fighter : battle.getAllBattleFighters(camp)) {
        const FighterData& data = fighter->data;
        // After a draw each unit is reported with 0 HP, whatever it has left; its MP is sent as it
        // stands.
        units.push_back({data.id, battle.victoryCampPart == DRAW ? 0 : toInt(data.curHP), toInt(data.curMP)});
    }
    return units;
}

// Joins drops of the same id in the order of their first appearance: 2 of item 5, 1 of item 7 and
// 3 of item 5 become 5 of item 5 and 1 of item 7. The sum is taken as double, so the addition
// itself does not overflow an integer. The owned count is looked up once for each id.
std::vector<PveItemInfoData> mergedDrops(const std::vector<PveItemInfoData>& drops)
{
    std::vector<PveItemInfoData> merged;
    for (const PveItemInfoData& drop : drops) {
        if (const auto same = std::ranges::find(merged, drop.id, &PveItemInfoData::id); same != merged.end())
            same->dropCnt = toInt(double(same->dropCnt) + drop.dropCnt);
        else
            merged.emplace_back(drop).ownCnt = Controller::item().getItemNumByID(drop.id);
    }
    return merged;
}

void reportFailure(const std::string& reason) { Analytics::stage_fail(toText(Controller::pve().stageId), reason); }

}  // namespace

void BattleView::setPVEBattleData(int32_t type, std::vector<FighterData> myRoles, std::vector<WaveInfoData> waves)
{
    // Since a running battle refuses new data, next_ stays empty and show() has nothing with which
    // to replace it.
    if (isBattleLock()) return;
    nextType_ = type;
    next_ = {std::move(myRoles), std::move(waves)};
}

void BattleView::setGuideBattleData(int32_t type, std::vector<WaveInfoData> waves)
{
    if (waves.empty()) return;
    // The pets of the first wave become the player's side and that wave is removed: of three
    // waves, two are fought. A single wave leaves none, and show() will not start.
    std::vector<FighterData> myRoles = std::move(waves.front().pets);
    waves.erase(waves.begin());
    setPVEBattleData(type, std::move(myRoles), std::move(waves));
}

void BattleView::show()
{
    // Taken out of next_, so a second show() without new data does nothing.
    BattleData data = std::exchange(next_, {});
    if (data.waves.empty()) return;
    // The old scene must let go of its fighters before their battle is replaced. After that the
    // battle comes before open(), which needs its clock, and open() before the loop below, which
    // needs its heads. begin() is last, as the battle may ask for the view from then on.
    close();
    battle = make<Battle>(std::move(data.myRoles), std::move(data.waves),
                          BattleControler::settingsOfPlayer(BattleSettings::live(nextType_)), this);
    open(nextType_, battle->clock);
    for (size_t slot = 0; slot < view->headList.size(); ++slot)
        view->headList[slot]->superSkillCallBack = [this, slot] { useSuperSkill(slot); };
    Core::subscribeNotification(NotificationConst::BATTLE_GC_RESULT, {this, &BattleView::resultArrived});
    battle->begin();
}

void BattleView::close()
{
    Core::unsubscribeNotification(NotificationConst::BATTLE_GC_RESULT, {this, &BattleView::resultArrived});
    // The waiting alert is closed only if this battle put it up, so that another's stays open.
    if (std::exchange(isWaitingForServer_, false)) Alert::close();
    // A delayed step left running would find no battle.
    step_.stop();
    isWaitingForTap_ = isEndTold_ = false;
    BattleScreen::close();
    battle = nullptr;
}

void BattleView::funCallBack(int32_t code)
{
    if (!battle) return;
    if (code == VIEWFUN_AUTOMODE) autoBattleClick(view->autoMode->selected());
    if (code == VIEWFUN_NEXTBATTLE) readyNextWave();
    // The end is told while the battle still exists; the base class then leaves the scene.
    // battleType outlives close(), so the guide check after it still works.
    if (code == VIEWFUN_EXIT) exitBattleCallbackHandle();
    BattleScreen::funCallBack(code);
    if (code == VIEWFUN_EXIT && battleType == TYPE_GUIDE_BATTLE) GuideManager::guideBattleEnd();
}

// Ticking the box does not start the last wave: that one goes on waiting for its tap.
void BattleView::autoBattleClick(bool isAuto)
{
    battle->isAuto = isAuto;
    if (!isWaitingForTap_) return;
    // Stopped on each click, so unticking cancels a start that is already counting down. Waiting
    // for wave 2 of 3, a tick starts it after 500 ms.
    step_.stop();
    if (isAuto && battle->curBattleNum < battle->maxBattleNum()) step_.once(500, {this, &BattleView::readyNextWave});
}

void BattleView::useSuperSkill(size_t slot)
{
    if (!battle->isBattleing || !battle->fighters[slot]) return;
    battle->fighters[slot]->superSkill();
    view->headList[slot]->updateSuperSkillCDView(false);
}

bool BattleView::checkBattleGuide(Fighter& fighter, const Callback<void()>& goon)
{
    return battleType == TYPE_GUIDE_BATTLE && GuideManager::checkBattleGuide(GuideManager::SUPERSKILL, goon, fighter.globalPos);
}

void BattleView::readyNextWave()
{
    // Both the tap and the timer lead here; the first clears the flag and the other does nothing.
    if (std::exchange(isWaitingForTap_, false)) readyBattle(true, {});
}

void BattleView::readyBattle(bool isAuto, const Callback<void()>&)
{
    const auto ready = whileItLasts([this, isAuto] { readyBattleHandler(isAuto); });
    // The guide may first speak about the wave that has just ended, and then calls ready itself.
    // Before wave 1 there is none, so the guide is not asked.
    if (battle->curBattleNum == 1 || !GuideManager::checkWave(GuideManager::END, battle->curBattleNum - 1, ready)) ready();
}

void BattleView::readyBattleHandler(bool isAuto)
{
    const int32_t number = battle->curBattleNum;
    // Without auto mode only the button appears; its tap calls readyBattle again with true, and
    // that pass restores HP and MP and draws the curtain.
    isWaitingForTap_ = !isAuto;
    view->nextBattleBtn->visible(!isAuto);
    if (isAuto) {
        if (number > 1) battle->nextReplyBloodMP();
        // Waves are numbered from 1, the list from 0: wave 1 is entry 0.
        const WaveInfoData& wave = battle->waves()[size_t(number - 1)];
        transitionEffect({number, battle->maxBattleNum(), wave.bg, wave.music});
    }
    GuideManager::checkWave(GuideManager::NEXT, number - 1, {});
}

Fighters BattleView::updateBattleData()
{
    // Has to run before the fighters are collected, as it sets up who stands in this wave. The
    // heads are filled at wave 1 only, because the own side stays.
    battle->prepareWave();
    Fighters standing;
    for (int32_t pos = 0; isGlobalPos(pos); ++pos)
        if (Fighter* fighter = battle->getFighter(pos)) standing.push_back(fighter);
    if (battle->curBattleNum == 1) initHeadView(standing);
    return standing;
}

void BattleView::startBattle()
{
    // If the guide takes over it gets this callback and starts the battle later; otherwise it is
    // called at once.
    const Callback<void()> start(battle, &Battle::start);
    const bool isGuided = battleType == TYPE_GUIDE_BATTLE
                              ? GuideManager::checkBattleGuide(GuideManager::BEGIN, start)
                              : GuideManager::checkWave(GuideManager::BEGIN, battle->curBattleNum, start);
    if (!isGuided) start();
}

void BattleView::battleResult()
{
    // Done before the end is reported, so the HP and MP that towerUnits() sends already contain
    // this recovery.
    if (battleType == TYPE_TOWER) battle->nextReplyBloodMP();
    const bool isWin = battle->victoryCampPart == WIN;
    if (battleType == TYPE_GUIDE_BATTLE) {
        playResultEffect(isWin);
        // A guide battle has no result panel: after 900 ms the guide gets its END, with closing
        // the battle as the step to follow.
        return step_.once(900, [this] { GuideManager::checkBattleGuide(GuideManager::END, whileItLasts([this] { close(); })); });
    }
    if (!isWin || !GuideManager::checkWave(GuideManager::END, battle->curBattleNum, whileItLasts([this] { guideEnd(); })))
        guideEnd();
}

void BattleView::guideEnd()
{
    playResultEffect(battle->victoryCampPart == WIN);
    // Leaves the effect a second on the stage before the panel covers it.
    step_.once(1000, {this, &BattleView::battleResultHandle});
}

void BattleView::battleResultHandle()
{
    // If the player has already left through the menu, that was told as a loss, and nothing more
    // is sent or shown.
    if (std::exchange(isEndTold_, true)) return;
    // The flag is now set, so a pause menu that is open must change its words: leaving no longer
    // costs the battle.
    sayWhatLeavingMeans();
    const int32_t outcome = battle->victoryCampPart;
    isWaitingForServer_ = outcome == WIN;
    if (!isWaitingForServer_)
        showResult({.result = outcome});
    else if (!Data::isBackLogin())  // which has a mask of its own
        Alert::delayWait();

    const int32_t power = toInt(battle->getTotalPower(CAMP_PART1));
    // The tower reports a draw as a win, with the HP of both sides at 0 through towerUnits().
    // Other types send the outcome as it is and no units, and the arena sends nothing.
    if (battleType == TYPE_TOWER)
        return PveCGMessage::CG_STAGE_BATTLE_END(FunctionList::functionID, outcome == DRAW ? WIN : outcome, getStarCnt(), power,
                                                 towerUnits(*battle, CAMP_PART1), towerUnits(*battle, CAMP_PART2));
    if (battleType != TYPE_ARENA)
        PveCGMessage::CG_STAGE_BATTLE_END(FunctionList::functionID, outcome, getStarCnt(), power, {}, {});
    if (battleType != TYPE_PVE) return;
    if (outcome == WIN) return Controller::pve().battleWinUpdateCntCurDic();
    reportFailure(getLang("analytics_pve_fail"));
}

void BattleView::exitBattleCallbackHandle()
{
    // In the arena the flag is set too, but no message goes out. Elsewhere leaving counts as a
    // loss with no stars and no power.
    if (std::exchange(isEndTold_, true) || battleType == TYPE_ARENA) return;
    PveCGMessage::CG_STAGE_BATTLE_END(FunctionList::functionID, LOSE, 0, 0, {}, {});
    if (battleType == TYPE_PVE) reportFailure(getLang("analytics_pve_exit"));
}

// One that comes while the fight is on belongs to an earlier battle.
void BattleView::resultArrived(const Notification& note)
{
    if (!isEndTold_) return;
    isWaitingForServer_ = false;
    Alert::close();
    showResult(note.body.as<RecordResultInfo>());
}

// Takes a copy, since it fills in the type, drops and comparisons from the battle itself. These
// replace whatever the server's record held, so a win and a loss reach the panels in the same
// form.
void BattleView::showResult(RecordResultInfo record)
{
    record.type = battleType;
    record.dropItems = mergedDrops(battle->dropItems);
    record.dataComparePets1 = compareData(*battle, CAMP_PART1);
    record.dataComparePets2 = compareData(*battle, CAMP_PART2);
    View::battleResult().updateData(record);
}
