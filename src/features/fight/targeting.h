#pragma once
#include <array>
#include <cstdint>
#include <vector>

class Fighter;

// Whom a skill or a buff reaches: a rule chooses the main target in a camp, a range the area around it.
// Only fighters that can be struck count; the order of the answers is the order of the projectiles.

using Camp = std::array<Fighter*, 6>;  // by slot
using Fighters = std::vector<Fighter*>;

// For a caster on that slot of either camp. The random slot is for the rule that wants one.
Fighter* checkRule(const Camp& camp, int32_t casterPos, int32_t rule, int32_t randomPos);
Fighter* getFighterByPos(int32_t pos, const Camp& camp);  // the nearest
Fighters checkRange(Fighter& target, const Camp& camp, int32_t range);
