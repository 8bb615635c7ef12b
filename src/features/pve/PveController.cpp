/*
 * Holds the player's place in the campaign and turns the server's answers into screens. A chapter
 * answer overwrites the campaign fields, then goes to the tower's view or to the map. A stage
 * answer is first matched with the tap that asked for it, so that stageId, stageInfotype and
 * keyStage describe one stage. The views read these fields back through the controller, so they
 * are written before a view is called. Battle answers go on to the battle controller.
 */
#include "features/pve/PveController.h"

#include "core/log/Log.h"
#include "core/mvc/NotificationConst.h"
#include "core/mvc/registry.h"
#include "features/battle/BattleControler.h"
#include "features/party/StagePartyView.h"
#include "features/pve/PveMessage.h"
#include "features/pve/StageInfoView.h"
#include "features/pve/StageMapView.h"
#include "features/pve/StageSweepView.h"
#include "features/tower/SkyscraperMapView.h"
#include "features/town/FunctionList.h"

DEFINE_CONTROLLER(pve, PveController)

void PveController::enterMap(const MapPlace& place, int32_t back)
{
    curStageId = place.stage;
    Controller::battle().battleType = BattleConst::TYPE_PVE;
    View::stagemap().openPanelType = back;
    // If the map is open already, this does nothing, yet the way back and the arrow's stage have
    // changed by then.
    View::stagemap().openPanel(place);
}

void PveController::goChapter(int32_t chapter, int32_t type, int32_t stage)
{
    // -1 becomes the difficulty of the chapter that came last; a chapter or stage of -1 goes to
    // the server as it is.
    if (type == -1) type = difficulty;
    Log::debug("goChapter", chapter, type);
    PveCGMessage::CG_CHAPTER_ENTER(FunctionList::functionID, chapter, type, stage);
}

void PveController::battlePreStage()
{
    // stageCur dates from the last chapter answer. With stageCur 5, a battle on stage 5 leaves the
    // chapter to the server, while one on stage 3 reopens the chapter it was in. The difficulty -1
    // keeps the last one.
    if (stageCur == stageId) return View::stagemap().openPanel({.difficulty = -1});  // a win may have opened the next chapter
    if (difficulty == PveConst::NORMAL || difficulty == PveConst::ELITE) View::stagemap().openPanel({chapterId(), difficulty});
}

void PveController::battleWinUpdateCntCurDic()
{
    // Clears that were bought are not in it, so there may be more wins than it knows of.
    if (getStageCntCurByStageId(stageId) > 0) --stageCntCur_[stageId];
}

void PveController::gc_chapter(const ChapterData& chapter)
{
    // chapterId() chooses between id and eliteId by this. Keeping both lets the map's tabs go back
    // to the last chapter of the other difficulty; the tower changes neither.
    difficulty = chapter.difficulty;
    if (difficulty == PveConst::NORMAL) id = chapter.id;
    if (difficulty == PveConst::ELITE) eliteId = chapter.id;
    bg = chapter.bg;
    stageCur = chapter.stageCur;
    chapterCur = chapter.chapterCur;
    isReward = chapter.isReward;
    stateMax = int32_t(chapter.stageInfos.size());
    if (chapter.id == PveConst::TOWER_CHAPTER) return View::skyscraperMapView().onShowPanel(chapter);
    View::stagemap().onShowPanel(chapter);
}

void PveController::tapped(int32_t stage, int32_t infotype, int32_t isKey)
{
    taps_[stage] = {infotype, isKey};
    // A campaign tap clears it, so a later answer with an unknown id is not taken for an old
    // event.
    lastEvent_ = infotype == STAGE_INFO_TYPE_2 ? stage : 0;
}

void PveController::gc_stage(const StageDetailData& stage)
{
    // If event stage 7 was tapped and the answer has the untapped id 900, stageId becomes 7, and
    // the tap's type and key flag are found under it. An id that was tapped is kept.
    const bool isOfEvent = lastEvent_ != 0 && !taps_.contains(stage.id);  // its detail may have an id of its own
    stageId = isOfEvent ? lastEvent_ : stage.id;
    if (const auto tap = taps_.find(stageId); tap != taps_.end()) {
        stageInfotype = tap->second.infotype;
        keyStage = tap->second.keyStage;
    }
    name = stage.name;
    vitCost = stage.vitCost;
    // The enemy cells compare their `locate` with this, so it must be stored before the view gets
    // the list.
    bossInx = stage.bossInx;
    maxCnt = stage.maxCnt;
    star = stage.star;
    bg = stage.bg;
    isEliteStage = stage.difficulty == PveConst::ELITE;
    View::stageinfo().setData(stage);
}

void PveController::gc_stage_secr(const std::vector<PveCharterInfoData>& /*secrs*/)
{
    if (View::stageparty().openAnyway()) View::stageparty().setData(Controller::battle().battleType);
}

void PveController::gc_stage_battle(std::vector<PvePetInfoData> secrs, std::vector<PveWaveInfoData> waves)
{
    Controller::battle().gc_stage_battle(std::move(secrs), std::move(waves));
}

void PveController::gc_stage_battle_win(int32_t exp, int32_t money, int32_t /*levelReward*/, int32_t heroexpReward,
                                        std::vector<PveCharterUpdateInfoData> secrs)
{
    Controller::battle().gc_stage_battle_win(exp, money, heroexpReward, std::move(secrs));
}

void PveController::gc_stage_sweep_view(const SweepOfferData& offer) { View::stageSweepView().setData(offer); }

void PveController::gc_stage_sweep(int32_t remainCnt, int32_t ownCnt, int32_t exp, int32_t money,
                                   const std::vector<PveSweepInfoData>& sweeps)
{
    // The sweep records hold just items; the cells read experience and money from here, so both
    // come before the list.
    expReward = exp;
    moneyReward = money;
    updateStagteIdStageCntCurDic(stageId, remainCnt);
    View::stageSweepView().updateSweepList(remainCnt, ownCnt, sweeps);
    notify(NotificationConst::UPDATE_STAGE_MAP_REMAIN, remainCnt);
}
