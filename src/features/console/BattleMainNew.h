#pragma once
#include "features/console/AnalysisTxt.h"

// A battle without the server's data: fighters of the design tables, placed by a deployment.
class BattleMainNew : public engine::Object {
public:
    // "3,0,0,0,0,0,7": the ids in the attacker's six slots, then in the defender's. Refused while a battle runs.
    void startGame(const std::string& deployStr);
    void reloadTable();  // and starts the last deployment again

private:
    void deploy();
    void startBattle();
    std::vector<WaveInfoData> getWaves() const;

    std::string curDeployStr_;
    std::vector<FighterData> attackers_, defenders_;
    Ref<AnalysisTxt> tables_ = make<AnalysisTxt>();
};
