/*
 * Joins the heads and marks of a party by slot and passes their taps on to onTap. Both methods
 * that take a list clear the places first, so a place it does not fill is shown empty.
 */
#include "widgets/Team.h"

#include "model/SecrConst.h"

Team::Team(Group& group, const std::string& head, const std::string& empty)
{
    for (int32_t slot = 0; slot < SLOTS; ++slot) {
        const std::string number = std::to_string(slot);
        // With null the head makes its own placeholder, and the place takes no taps.
        const Ref<Group> mark = empty.empty() ? nullptr : group.named(empty + number);
        heads.push_back(make<SecretaryBattleHeadProxy>(group.named(head + number), mark));
        if (!mark) continue;
        empties.push_back(make<EmptySecretaryHeadProxy>(mark));
        // Head and mark report the same slot, so a tap counts whether the place is filled or
        // empty.
        empties.back()->callBack = [this, slot](EmptySecretaryHeadProxy&) { onTap(slot); };
        heads.back()->callBack = [this, slot](SecretaryHeadProxy&) { onTap(slot); };
        heads.back()->isCanClickHead(true);
    }
}

void Team::show(int32_t slot, const Value& record)
{
    if (slot < 0 || slot >= SLOTS) return;
    heads[slot]->isEmptyPos(record.isNone());
    heads[slot]->setData(record);
}

void Team::clear()
{
    for (int32_t slot = 0; slot < SLOTS; ++slot) show(slot, {});
}

void Team::showMembers(const std::vector<Value>& members)
{
    clear();
    // Of two members with the same LOCATE the later one is seen.
    for (const Value& member : members) show(member[SecrConst::LOCATE].integer(), member);
}

void Team::showInOrder(const std::vector<PveCharterInfoData>& units)
{
    clear();
    // A nobody still takes up a slot: in {A, nobody, B}, B stands at 2.
    for (size_t slot = 0; slot < units.size(); ++slot)
        if (!units[slot].isNobody()) show(int32_t(slot), Value::of(units[slot]));
}
