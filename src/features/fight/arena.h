#pragma once
#include "features/fight/Battle.h"
#include "features/fight/BattleReportDataParse.h"
#include "features/fight/battleData.h"

// An arena attack is not watched while it is fought: the whole fight is computed in one call, and its
// record is what the player sees afterwards.

struct ArenaResult {
    int32_t result = 0;  // WIN, LOSE or DRAW
    int32_t stars = 0;
    std::vector<DataCompare> dataComparePets1, dataComparePets2;
    Bytes reportBytes;
    int32_t ticks = 0;  // of the last wave
};

// Nothing when the message has no waves.
std::optional<ArenaResult> fightArena(const StageBattle& message, const std::function<int32_t(Long)>& ownSlot,
                                      const CompanyInfoData& company1, const std::optional<CompanyInfoData>& company2,
                                      const BattleSettings& settings);
