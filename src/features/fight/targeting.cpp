/*
 * Picks targets among the six slots of a camp, laid out as two rows, 0 to 2 and 3 to 5, with pos %
 * 3 as the column. checkRule() finds one fighter, and checkRange() widens it to a list. Empty
 * slots and fighters that can't be attacked are passed over in the search. When nobody is left
 * checkRule() gives null, which has to be tested before checkRange() takes a reference.
 */
#include "features/fight/targeting.h"

#include <limits>

#include "features/fight/BattleConst.h"
#include "features/fight/Fighter.h"

namespace {

Fighter* targetable(const Camp& camp, int32_t pos)
{
    Fighter* fighter = camp[size_t(pos)];
    return fighter && fighter->isCanBeAtk ? fighter : nullptr;
}

int32_t otherPlaceOfLine(int32_t pos) { return pos < 3 ? pos + 3 : pos - 3; }

// The first with the least measure below the limit.
template <class Measure> Fighter* least(const Camp& camp, double limit, Measure measure)
{
    Fighter* found = nullptr;
    for (int32_t pos = 0; pos < BattleConst::MAX_ROLE_CNT; ++pos) {
        Fighter* fighter = targetable(camp, pos);
        // The strict comparison lets the lower slot win a tie, and makes the starting limit a
        // condition as well.
        if (!fighter || !(measure(fighter->data) < limit)) continue;
        limit = measure(fighter->data);
        found = fighter;
    }
    return found ? found : getFighterByPos(0, camp);
}

}  // namespace

Fighter* checkRule(const Camp& camp, int32_t casterPos, int32_t rule, int32_t randomPos)
{
    constexpr double any = std::numeric_limits<double>::infinity();
    switch (rule) {
    case SkillConst::TARGETRULE_0: return getFighterByPos(casterPos % 3, camp);
    case SkillConst::TARGETRULE_1: return getFighterByPos(casterPos % 3 + 3, camp);
    case SkillConst::TARGETRULE_2: return getFighterByPos(randomPos, camp);
    case SkillConst::TARGETRULE_3: return least(camp, any, [](auto& data) { return data.curHP / data.MAX_HP(); });
    // The minus turns least into most. The limit of 0 admits only fighters with HP left; without
    // any, least() falls back to the search from slot 0.
    case SkillConst::TARGETRULE_4: return least(camp, 0, [](auto& data) { return -(data.curHP / data.MAX_HP()); });
    case SkillConst::TARGETRULE_5: return least(camp, any, [](auto& data) { return data.curMP; });
    case SkillConst::TARGETRULE_6: return least(camp, any, [](auto& data) { return -data.curMP; });
    default: return nullptr;
    }
}

Fighter* getFighterByPos(int32_t pos, const Camp& camp)
{
    // Own row first, then the other: from slot 4 the search goes 4, 3, 5, 1, 0, 2. pos must be 0
    // to 5, as it indexes this table.
    constexpr int32_t order[6][6] = {{0, 1, 2, 3, 4, 5}, {1, 0, 2, 4, 3, 5}, {2, 1, 0, 5, 4, 3},
                                     {3, 4, 5, 0, 1, 2}, {4, 3, 5, 1, 0, 2}, {5, 4, 3, 2, 1, 0}};
    for (int32_t next : order[pos]) {
        if (Fighter* fighter = targetable(camp, next)) return fighter;
    }
    return nullptr;
}

Fighters checkRange(Fighter& target, const Camp& camp, int32_t range)
{
    Fighters found;
    auto add = [&](int32_t pos) {
        if (Fighter* fighter = targetable(camp, pos)) found.push_back(fighter);
    };
    int32_t pos = target.pos, row = pos < 3 ? 0 : 3;
    switch (range) {
    case SkillConst::RANGE_0: return {&target};
    case SkillConst::RANGE_1:
        found = {&target};
        add(otherPlaceOfLine(pos));
        break;
    case SkillConst::RANGE_2:
        for (int32_t place = row; place < row + 3; ++place) add(place);
        break;
    case SkillConst::RANGE_3:
        found = {&target};
        // Neighbours must share the row: 2 and 3 follow in number but not in place. Target 4 gives
        // the order 4, 5, 3, 1, and target 3 gives 3, 4, 0.
        if (pos - row < 2) add(pos + 1);
        if (pos - row > 0) add(pos - 1);
        add(otherPlaceOfLine(pos));
        break;
    case SkillConst::RANGE_4:
        for (int32_t place = 0; place < BattleConst::MAX_ROLE_CNT; ++place) add(place);
        break;
    }
    return found;
}
