#pragma once
#include "core/names.h"

// Who stands in which of a party's six slots. Not written yet.
class BattleSecrData : public engine::Object {
public:
    std::vector<Value> getBattleSecrList() { return {}; }
    int32_t getSecretaryPosbyId(Long /*secrId*/) const { return -1; }
};
