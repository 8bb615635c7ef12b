#pragma once
#include <string>

#include "model/units.h"

// A stage on a chapter's map.
struct PveStageInfoData {
    int32_t id = 0;
    int32_t star = 0;
    std::string icon;  // its building
    int32_t x = 0, y = 0;
    int32_t keyStage = 0;
    int32_t moneyCnt = 0;  // what its box holds
};
inline constexpr auto stageLayout = [](auto& wire, auto& stage) {
    wire(stage.id, stage.star, stage.icon, stage.x, stage.y, stage.keyStage, stage.moneyCnt);
};

// A chapter of the campaign, or the tower.
struct ChapterData {
    int32_t id = 0;
    std::string name;        // the texture of its title
    std::string bg;          // its map
    int32_t chapterCur = 0;  // the furthest one that is open in this difficulty
    int32_t stageCur = 0;    // the stage that the player has reached; 0: none
    int32_t difficulty = 0;  // PveConst
    std::string stageBack;   // the plate below key stages
    std::vector<PveStageInfoData> stageInfos;
    std::string desc;  // of the tower, as are the state of its chest and the resets that are left
    int32_t isReward = 0, remainCnt = 0;
};
inline constexpr auto chapterLayout = [](auto& wire, auto& chapter) {
    wire(chapter.id, chapter.name, chapter.bg, chapter.chapterCur, chapter.stageCur, chapter.difficulty, chapter.stageBack);
    wire.list(chapter.stageInfos, stageLayout);
    wire(chapter.desc, chapter.isReward, chapter.remainCnt);
};

// A stage of the campaign or of an event, before it is fought.
struct StageDetailData {
    int32_t id = 0;
    std::string name, icon, bg, desc;
    int32_t difficulty = 0;
    int32_t star = 0;
    int32_t maxCnt = 0, remainCnt = 0;  // clears of an elite stage
    int32_t vitCost = 0;
    int32_t ownSweepItemCnt = 0;
    int32_t bossInx = 0;  // the boss's `locate`
    std::vector<PveCharterInfoData> charterInfos;
    std::vector<PveItemInfoData> itemInfos;  // what it may drop
};
inline constexpr auto stageDetailLayout = [](auto& wire, auto& stage) {
    wire(stage.id, stage.name, stage.icon, stage.bg, stage.desc, stage.difficulty, stage.star, stage.maxCnt, stage.remainCnt,
         stage.vitCost, stage.ownSweepItemCnt, stage.bossInx);
    wire.list(stage.charterInfos, stageEnemyLayout);
    wire.list(stage.itemInfos, stagePreviewLayout);
};

// What a sweep takes: its item, and the stage's clears.
struct SweepOfferData {
    std::string name, icon;
    int32_t quality = 0, ownCnt = 0;
    int32_t remainCnt = 0;
    int32_t cnt = 0;  // how many sweeps the second button runs
};
inline constexpr auto sweepOfferLayout = [](auto& wire, auto& offer) {
    wire(offer.name, offer.icon, offer.quality, offer.ownCnt, offer.remainCnt, offer.cnt);
};

// The drops of one sweep.
struct PveSweepInfoData {
    std::vector<PveItemInfoData> items;
};
inline constexpr auto sweepLayout = [](auto& wire, auto& sweep) { wire.list(sweep.items, sweepDropLayout); };
