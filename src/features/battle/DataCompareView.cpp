/*
 * Shows the damage of both sides as two columns of bars drawn to one scale. setCompareData first
 * finds the highest damage over both lists, then passes it with the lists to the panel. The panel
 * has six fixed places a side, fills those that a record claims and hides the rest.
 */
#include "features/battle/DataCompareView.h"

#include <algorithm>

#include "core/mvc/registry.h"
#include "layouts/data_compare.h"
#include "widgets/heads.h"

DEFINE_SCREEN(dataCompare, DataCompareView)

namespace {

// A record may claim anything.
double wholeDamage(const DataCompare& fighter)
{
    // A total of 1234.9 counts as 1234 and one of 1e20 as 1e15. Below zero, or NaN, it is 0,
    // because the comparison fails.
    return fighter.totalHurt > 0 ? std::min(std::trunc(fighter.totalHurt), 1e15) : 0;
}

class DataCompareHeadProxy : public DataCompareRowBaseProxy {
public:
    using DataCompareRowBaseProxy::DataCompareRowBaseProxy;

    void setData(const PveCharterInfoData& secrData, double hurt, double maxHurt)
    {
        make<SecretaryHeadProxy>(targetGroup)->setData(secrData);
        numDamage->text(toText(hurt));
        // With 300 of 1200 the bar stands at 0.25. If nobody has dealt damage the maximum is 0,
        // and the division is left out.
        barDamage->num(maxHurt > 0 ? hurt / maxHurt : 0);
    }
};

}  // namespace

class DataComparePanel : public PromptPanel<DataCompareBasePanel> {
public:
    void updateDataCompare(double max, const std::vector<DataCompare>& pets1, const std::vector<DataCompare>& pets2)
    {
        fillColumn({atkGroup0, atkGroup1, atkGroup2, atkGroup3, atkGroup4, atkGroup5}, pets1, max);
        fillColumn({defGroup0, defGroup1, defGroup2, defGroup3, defGroup4, defGroup5}, pets2, max);
    }

private:
    static void fillColumn(const std::vector<Ref<Group>>& rows, const std::vector<DataCompare>& pets, double max)
    {
        for (int32_t row = 0; const Ref<Group>& group : rows) {
            // Matched by the record's own row, counted from 0, not by its place in the list. Of
            // two records for one row the first is shown.
            const auto pet = std::ranges::find(pets, row++, &DataCompare::row);
            group->visible(pet != pets.end());
            if (pet != pets.end()) make<DataCompareHeadProxy>(group)->setData(pet->unit, wholeDamage(*pet), max);
        }
    }
};

void DataCompareView::setCompareData(const std::vector<DataCompare>& pets1, const std::vector<DataCompare>& pets2)
{
    double max = 0;
    for (const auto* side : {&pets1, &pets2})
        for (const DataCompare& pet : *side) max = std::max(max, wholeDamage(pet));
    panel().updateDataCompare(max, pets1, pets2);
}
