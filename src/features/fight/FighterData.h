#pragma once
#include <array>

#include "features/fight/SkillData.h"
#include "model/PlayerConst.h"
#include "model/units.h"

// A fighter's battle attributes by their keys. One that was never set reads as not-a-number, and so does
// all that is reckoned with it: in the end it changes nothing.
class FighterAttributes {
public:
    FighterAttributes() { values_.fill(NaN); }
    double operator[](int32_t key) const { return has(key) ? values_[size_t(key - first)] : NaN; }
    void set(int32_t key, double value)
    {
        if (has(key)) values_[size_t(key - first)] = value;
    }

private:
    static constexpr int32_t first = PlayerConst::HP_MAX, last = PlayerConst::HP_INIT;
    static bool has(int32_t key) { return key >= first && key <= last; }

    std::array<double, last - first + 1> values_;
};

inline double orNothing(double change) { return std::isnan(change) ? 0 : change; }

// One combatant: who it is, what it can do, and how it stands in the fight.
struct FighterData : PveCharterInfoData {
    FighterAttributes dict;
    std::vector<SkillData> skills;
    std::vector<PveItemInfoData> items;  // dropped when it falls, like the money
    int32_t dropMoneyCnt = 0;

    double shields_common = 0, shields_skill = 0, shields_all = 0;
    double curHP = 0, EXTRA_MAX_HP = 0;
    double curMP = 0, EXTRA_MP_MP = 0;
    double totalPower = 0;

    double MAX_HP() const { return dict[PlayerConst::HP_MAX] + EXTRA_MAX_HP; }
    double MAX_MP() const { return dict[PlayerConst::MP_MAX] + EXTRA_MP_MP; }
    double HPInitial() const { return dict[PlayerConst::HP_INIT]; }
    double MPInitial() const { return dict[PlayerConst::MP_INIT]; }

    // Both stay between 0 and their maximum; what is not a number changes nothing.
    void changeHP(double amount) { curHP = within(curHP + orNothing(amount), MAX_HP()); }
    void changeMP(double amount) { curMP = within(curMP + orNothing(amount), MAX_MP()); }
    static double within(double value, double maximum) { return value > 0 && maximum > 0 ? std::min(value, maximum) : 0; }

    void testTotalPower(const std::vector<PveBattlePowerInfoData>& weights);
};

// One wave of opponents.
struct WaveInfoData {
    int32_t id = 0;
    std::string bg, music;
    int32_t timeLimit = 0;  // ms
    std::vector<FighterData> pets;
};
