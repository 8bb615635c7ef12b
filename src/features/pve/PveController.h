#pragma once
#include <map>

#include "core/mvc/IController.h"
#include "features/pve/PveConst.h"
#include "features/pve/PveStageInfoData.h"
#include "model/items.h"
#include "model/stageBattle.h"

// Where the map of the campaign opens.
struct MapPlace {
    int32_t chapter = -1;  // the one that the server holds current
    int32_t difficulty = PveConst::NORMAL;
    int32_t stage = -1;  // at which its arrow points; -1: none
};

// What is known of a player's campaign. Nothing of it may reach the next player: the map's other tab asks for the chapter that
// came last.
struct CampaignState {
    // The chapter that came last. The tower keeps its progress in stageCur and isReward.
    int32_t difficulty = PveConst::NORMAL;
    int32_t id = -1, eliteId = -1;  // the last one of either difficulty
    int32_t chapterCur = 0, stageCur = 0, stateMax = 0, isReward = 0;
    int32_t curStageId = 0;  // of the MapPlace, until a battle
    std::string bg;          // also of the stage that came last

    // The stage whose detail came last. The player may have tapped another since, which the server refused.
    int32_t stageInfotype = 0, stageId = 0, keyStage = 0;
    std::string name;
    int32_t vitCost = 0, star = 0, bossInx = 0, maxCnt = 0;
    bool isEliteStage = false;

    int32_t expReward = 0, moneyReward = 0;  // of each of the last sweeps

protected:
    struct Tap {
        int32_t infotype = 0, keyStage = 0;
    };
    std::map<int32_t, Tap> taps_;  // by stage
    int32_t lastEvent_ = 0;        // and the last of a hall
    std::map<int32_t, int32_t> stageCntCur_;
};

// Where the player is in the campaign. It turns the server's answers into screens, and hands battles to their bridge.
class PveController : public IController, public CampaignState {
public:
    static constexpr int32_t STAGE_INFO_TYPE_1 = 1, STAGE_INFO_TYPE_2 = 2;  // a stage of the campaign, of an event hall

    void destory() override { static_cast<CampaignState&>(*this) = {}; }

    // The way into the campaign from any other screen. The map's close button leads back where PveConst says.
    void enterMap(const MapPlace& place, int32_t back);

    // -1: the chapter that the server holds current, the last difficulty, no stage.
    void goChapter(int32_t chapter = -1, int32_t type = -1, int32_t stage = -1);
    void battlePreStage();  // back to the map from a battle

    void tapped(int32_t stage, int32_t infotype, int32_t isKey = 0);

    int32_t chapterId() const { return difficulty == PveConst::NORMAL ? id : difficulty == PveConst::ELITE ? eliteId : 0; }

    // The clears that are left of a stage, as last known; -1 when they are not.
    void updateStagteIdStageCntCurDic(int32_t stage, int32_t stageCntCur) { stageCntCur_[stage] = stageCntCur; }
    int32_t getStageCntCurByStageId(int32_t stage) const { return stageCntCur_.contains(stage) ? stageCntCur_.at(stage) : -1; }
    void battleWinUpdateCntCurDic();

    void gc_chapter(const ChapterData& chapter);
    void gc_stage(const StageDetailData& stage);
    void gc_stage_secr(const std::vector<PveCharterInfoData>& secrs);
    void gc_stage_battle(std::vector<PvePetInfoData> secrs, std::vector<PveWaveInfoData> waves);
    void gc_stage_battle_win(int32_t exp, int32_t money, int32_t levelReward, int32_t heroexpReward,
                             std::vector<PveCharterUpdateInfoData> secrs);
    void gc_stage_sweep_view(const SweepOfferData& offer);
    void gc_stage_sweep(int32_t remainCnt, int32_t ownCnt, int32_t exp, int32_t money,
                        const std::vector<PveSweepInfoData>& sweeps);
};
