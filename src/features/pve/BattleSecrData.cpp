/*
 * Keeps a party as six ids and builds its members' records from the secretary store on demand.
 * Lists, ids and power all go through getBattleSecrList, so an id that the store lacks drops out
 * of each of them. Changes touch only the slots in memory; writeBattleSecrData must be called to
 * keep them on the device.
 */
#include "features/pve/BattleSecrData.h"

#include "core/mvc/registry.h"
#include "core/sys/LocalStore.h"
#include "features/player/HumanController.h"
#include "features/secr/SecrController.h"
#include "features/tower/TowerController.h"
#include "model/orders.h"

namespace {

bool isSlot(int32_t pos) { return pos >= 0 && pos < BattleSecrData::BATTLE_SECRETARY_NUM; }
std::string playerKey() { return Controller::human().id().toString16(); }
std::string formationKey(int32_t deployType)
{
    return LocalStoreConst::KEY_SECRETARY_POS_DIC + std::to_string(deployType) + playerKey();
}

}  // namespace

std::vector<Value> BattleSecrData::getBattleSecrList() const
{
    std::vector<Value> members;
    // Each record is copied before LOCATE is set, so the store's own record gets no slot number.
    for (const Value& her : Controller::secr().haveSecrList())
        if (const int32_t pos = getSecretaryPosbyId(her[SecrConst::ID].id()); pos >= 0)
            members.emplace_back(Value::map(her.entries())).set(SecrConst::LOCATE, pos);
    return members;
}

std::vector<Value> BattleSecrData::getSkyScaperBattleSecrList()
{
    // This changes the formation itself, not just the answer: the fallen stay out until they are
    // placed again.
    for (Long& id : slots_)
        if (Controller::tower().getSecrIsDeathBySecrId(id)) id = {};
    return getBattleSecrList();
}

std::vector<Long> BattleSecrData::getBattleSecrIdList() const
{
    // Keeps the order of the slots and closes the gaps: A, 0, B, 0, 0, 0 becomes A, B.
    std::vector<Long> ids = idsBySlot();
    std::erase(ids, Long());
    return ids;
}

std::vector<Long> BattleSecrData::idsBySlot() const
{
    std::vector<Long> ids(BATTLE_SECRETARY_NUM);
    for (const Value& member : getBattleSecrList()) ids[member[SecrConst::LOCATE].integer()] = member[SecrConst::ID].id();
    return ids;
}

int32_t BattleSecrData::getSecretaryPosbyId(Long secrId) const
{
    for (int32_t pos = 0; pos < BATTLE_SECRETARY_NUM; ++pos)
        if (Long::compare(slots_[pos], secrId)) return pos;
    return -1;
}

int32_t BattleSecrData::getBattleSecrPower() const
{
    double power = 0;
    for (const Value& member : getBattleSecrList()) power += member[SecrConst::BATTLE_POWER].integer();
    return toInt(power);
}

std::vector<Value> BattleSecrData::getOneKeyToBattleSecrList() { return fillFrom(Controller::secr().haveSecrList()); }

std::vector<Value> BattleSecrData::getOneKeyToSkyScaperBattleSecrList()
{
    std::vector<Value> living = Controller::secr().haveSecrList();
    std::erase_if(living, [](const Value& her) { return Controller::tower().getSecrIsDeathBySecrId(her[SecrConst::ID].id()); });
    return fillFrom(std::move(living));
}

std::vector<Value> BattleSecrData::fillFrom(std::vector<Value> candidates)
{
    // Sorts by power first and cuts, then sorts the remainder by type, so type decides only where
    // someone stands, not who gets in. With four candidates the min keeps the list at four, and
    // slots 4 and 5 end up empty.
    Order::BUZHEN_BATTLE_POWER(candidates);
    candidates.resize(std::min(candidates.size(), slots_.size()));
    Order::BUZHEN_BATTLE_TYPE(candidates);
    slots_ = {};
    for (size_t pos = 0; pos < candidates.size(); ++pos) slots_[pos] = candidates[pos][SecrConst::ID].id();
    return candidates;
}

void BattleSecrData::addBattleSecrPos(Long secrId, int32_t pos)
{
    if (!isSlot(pos) || Controller::secr().getSecrInfoDataBySecrId(secrId).isNone()) return;
    // Her old slot is emptied first; doing it after the assignment would remove her again if she
    // already stood at pos. With A in 0 and B in 3, adding A at 3 empties 0 and drops B. For one
    // who is no member the position is -1, which is ignored.
    delectBattleSecrDataDic(getSecretaryPosbyId(secrId));
    slots_[pos] = secrId;
}

void BattleSecrData::delectBattleSecrDataDic(int32_t pos)
{
    if (isSlot(pos)) slots_[pos] = {};
}

void BattleSecrData::exchangeBattleSecrDataDic(int32_t firstPos, int32_t secondPos)
{
    if (isSlot(firstPos) && isSlot(secondPos)) std::swap(slots_[firstPos], slots_[secondPos]);
}

void BattleSecrData::clear()
{
    slots_ = {};
    isRead_ = false;
}

void BattleSecrData::readBattleSecrData(int32_t deployDataType)
{
    // Set even when nothing was saved, so it tells that a read was tried, not that it found a
    // formation.
    isRead_ = true;
    const Value saved = LocalStore::getObject(formationKey(deployDataType))[playerKey()];
    if (saved.kind() != Value::Kind::map) return;
    slots_ = {};
    for (const auto& [key, member] : saved.entries()) {
        const Value place = member[SecrConst::LOCATE];
        const int32_t pos = place.integer();
        // A missing place would read as 0 and claim the first slot, hence the isNone check. When
        // two records name the same slot, the first one keeps it.
        if (!place.isNone() && isSlot(pos) && slots_[pos].isZero()) slots_[pos] = Long::hexToLong(key.text());
    }
}

void BattleSecrData::writeBattleSecrData(int32_t deployDataType) const
{
    Value members = Value::map();
    // Records are keyed by the hexadecimal id that readBattleSecrData turns back into a Long.
    for (int32_t pos = 0; pos < BATTLE_SECRETARY_NUM; ++pos)
        if (!slots_[pos].isZero()) members.set(slots_[pos].toString16(), Value::map({{SecrConst::LOCATE, pos}}));
    LocalStore::setObject(formationKey(deployDataType), Value::map({{playerKey(), members}}));
}
