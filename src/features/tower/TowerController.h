#pragma once
#include "core/mvc/IController.h"
#include "model/units.h"

// What is left of the player's secretaries in the tower. Not written yet.
class TowerController : public IController {
public:
    void destory() override {}
    const PveCharterInfoData* getSecrInfoDataByid(Long /*id*/) const { return nullptr; }
    bool getSecrIsDeathBySecrId(Long /*secrId*/) const { return false; }
};
