#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"
#include "features/fight/FighterData.h"

// The battle on screen. Not written yet.
class BattleView : public IView {
public:
    void setPVEBattleData(int32_t, std::vector<FighterData>, std::vector<WaveInfoData>) {}
    void setGuideBattleData(int32_t, std::vector<WaveInfoData>) {}
    void show() override { Log::info("BattleView opens"); }
    void close() override {}
    void showPauseMenu() { Log::info("the battle's pause menu opens"); }
    int32_t victoryCampPart() const { return -1; }
    int32_t getStarCnt() const { return 0; }
};
