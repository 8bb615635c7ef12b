#pragma once
#include <functional>
#include <map>

#include "features/fight/FighterData.h"
#include "model/stageBattle.h"

// From the server's battle message to the records that a battle is fought with.

struct BattleData {
    std::vector<FighterData> myRoles;
    std::vector<WaveInfoData> waves;
};

// The own slots come from the saved line-up: 0 to 5, or -1 for who has none.
BattleData getBattleData(const StageBattle& message, int32_t battleType, const std::function<int32_t(Long)>& ownSlot,
                         const std::vector<PveBattlePowerInfoData>& pbpis);

FighterData getFighterData(const std::vector<PveCharterInfoData>& basePet, const std::vector<KeyValuePairFloatData>& petBProps);

using BuffDict = std::map<int32_t, std::vector<BuffData>>;  // by skill
BuffDict getBuffDict(const std::vector<PveBuffInfoData>& buffs1, const std::vector<PveBuffInfoData>& buffs2);
std::vector<SkillData> getSkillList(const std::vector<PveSkillInfoData>& sis, const BuffDict& buffDict);

// "0.3,0.2_0.5": the seconds before each hit, with its share when it isn't all.
void readHits(std::string_view hitsInterval, SkillData& skill);
