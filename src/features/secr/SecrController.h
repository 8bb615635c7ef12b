#pragma once
#include "core/mvc/IController.h"
#include "model/login.h"
#include "model/properties.h"
#include "model/units.h"

// The secretaries. For now it only keeps what the login tells.
class SecrController : public IController {
public:
    void saveSecrLevelUpNeedExp(std::vector<SecrLevelInfoData> levels) { levels_ = std::move(levels); }
    void pbpis(std::vector<PveBattlePowerInfoData> weights) { pbpis_ = std::move(weights); }

    template <class Property> void updateSecrData(Long, const std::vector<Property>&) {}
    Value getSecrInfoDataByTempId(int32_t) const { return {}; }  // none for one that the player has never seen

private:
    std::vector<SecrLevelInfoData> levels_;
    std::vector<PveBattlePowerInfoData> pbpis_;
};
