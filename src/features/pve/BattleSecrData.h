#pragma once
#include <array>

#include "core/names.h"

// A formation: who stands in which of a party's six slots, 0 to 2 in front and 3 to 5 behind. It holds ids and looks its
// members up in the store; one who is not owned leaves her slot empty. SecrController has one for each deploy type.
class BattleSecrData : public engine::Object {
public:
    static constexpr int32_t BATTLE_SECRETARY_NUM = 6;

    // Copies of the members' records, with their slot in LOCATE, in the order of the store.
    std::vector<Value> getBattleSecrList() const;
    std::vector<Value> getSkyScaperBattleSecrList();  // those who fell in the tower leave the formation first
    std::vector<Long> getBattleSecrIdList() const;
    std::vector<Long> idsBySlot() const;             // six, zero for an empty slot
    int32_t getSecretaryPosbyId(Long secrId) const;  // -1: she is no member
    int32_t getBattleSecrPower() const;

    // The six strongest become the party, the lowest types in front. Answers them by slot.
    std::vector<Value> getOneKeyToBattleSecrList();
    std::vector<Value> getOneKeyToSkyScaperBattleSecrList();  // of those who have not fallen

    void addBattleSecrPos(Long secrId, int32_t pos);  // in place of who stood there; one whom the store lacks is skipped
    void delectBattleSecrDataDic(int32_t pos);
    void exchangeBattleSecrDataDic(int32_t firstPos, int32_t secondPos);
    void clear();

    // The copy on the device, one for each player and deploy type. Without one the formation stays as it is.
    bool isReadBattleSecrData() const { return isRead_; }
    void readBattleSecrData(int32_t deployDataType);
    void writeBattleSecrData(int32_t deployDataType) const;

private:
    std::vector<Value> fillFrom(std::vector<Value> candidates);

    std::array<Long, BATTLE_SECRETARY_NUM> slots_;
    bool isRead_ = false;
};
