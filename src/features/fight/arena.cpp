/*
 * Fights a whole battle in one call: the message becomes fighters and waves, Battle runs them to
 * the end, and only then are the result, the stars, the comparison of both sides and the report
 * read from it.
 */
#include "features/fight/arena.h"

std::optional<ArenaResult> fightArena(const StageBattle& message, const std::function<int32_t(Long)>& ownSlot,
                                      const CompanyInfoData& company1, const std::optional<CompanyInfoData>& company2,
                                      const BattleSettings& settings)
{
    if (message.waves.empty()) return std::nullopt;
    BattleData data = getBattleData(message, settings.type, ownSlot, settings.pbpis);
    // The fighters are moved out, so data must not be read after this.
    Battle battle(std::move(data.myRoles), std::move(data.waves), settings);
    battle.run();
    return ArenaResult{battle.victoryCampPart,
                       battle.getStarCnt(),
                       compareData(battle, BattleConst::CAMP_PART1),
                       compareData(battle, BattleConst::CAMP_PART2),
                       BattleReportDataParse::getReportBinary(battle, company1, company2),
                       battle.curframes};
}
