/*
 * Sums the fighter's attributes, each times its weight, skips those never set, and rounds up into
 * totalPower.
 */
#include "features/fight/FighterData.h"

void FighterData::testTotalPower(const std::vector<PveBattlePowerInfoData>& weights)
{
    double power = 0;
    for (const PveBattlePowerInfoData& weight : weights) {
        double value = dict[weight.key];
        if (!std::isnan(value)) power += value * weight.val;
    }
    totalPower = std::ceil(power);
}
