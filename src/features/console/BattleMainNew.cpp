/*
 * Stages a battle from a line of fighter ids instead of server data. startGame() stores the line
 * and reloads the tables; when they have arrived, deploy() places the fighters and startBattle()
 * hands both sides to the battle screen. As the line is kept, reloadTable() alone repeats the last
 * deployment with fresh tables.
 */
#include "features/console/BattleMainNew.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/utils/StringUtils.h"
#include "features/battle/BattleView.h"

namespace {

constexpr double harnessHealth = 1'000'000;

bool isBattleRunning()
{
    const BattleScreen* shown = BattleScreen::current();
    // A battle screen other than the usual one counts as running even without the lock.
    return View::battle().isBattleLock() || (shown && shown != &View::battle());
}

}  // namespace

void BattleMainNew::startGame(const std::string& deployStr)
{
    curDeployStr_ = deployStr;
    reloadTable();
}

void BattleMainNew::reloadTable()
{
    tables_->loadCallback = {this, &BattleMainNew::deploy};
    tables_->reload();
}

// Who is named twice is one fighter, and stands in the later slot.
void BattleMainNew::deploy()
{
    using BattleConst::MAX_ROLE_CNT;
    std::vector<std::string> ids = StringUtils::split(curDeployStr_, ',');
    // Pads a short line with empty ids and cuts a long one, so every position can be indexed.
    ids.resize(2 * MAX_ROLE_CNT);
    std::array<std::map<int32_t, const FighterData*>, 2> sides;
    for (int32_t pos = 0; BattleConst::isGlobalPos(pos); ++pos) {
        const int32_t id = toInt(toNumber(ids[size_t(pos)]));
        if (id <= 0 || !tables_->FighterDict.contains(id)) continue;
        FighterData& fighter = tables_->FighterDict[id];
        // Position 6 is side 1, slot 0. The sides are ordered by id, so the slot has to travel in
        // locate.
        fighter.locate = pos % MAX_ROLE_CNT;
        fighter.dict.set(PlayerConst::HP_INIT, harnessHealth);
        fighter.dict.set(PlayerConst::HP_MAX, harnessHealth);
        sides[size_t(pos / MAX_ROLE_CNT)][id] = &fighter;
    }
    attackers_.clear();
    defenders_.clear();
    for (const auto& [id, fighter] : sides[0]) attackers_.push_back(*fighter);
    for (const auto& [id, fighter] : sides[1]) defenders_.push_back(*fighter);
    startBattle();
}

void BattleMainNew::startBattle()
{
    // A side without known fighters starts nothing and logs nothing.
    if (attackers_.empty() || defenders_.empty()) return;
    if (isBattleRunning()) return Log::error("A battle is running: the harness starts no other");
    View::battle().setPVEBattleData(BattleConst::TYPE_PVE, attackers_, getWaves());
    View::battle().show();
}

std::vector<WaveInfoData> BattleMainNew::getWaves() const
{
    std::vector<WaveInfoData> waves;
    // All three waves bring copies of the same defenders.
    for (int32_t id : {0, 1, 2}) waves.push_back({.id = id, .bg = "Map_2_001_007", .timeLimit = 9000, .pets = defenders_});
    return waves;
}
