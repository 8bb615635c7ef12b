#pragma once
#include "features/battle/BattleScreen.h"
#include "features/fight/BattleReport.h"

// Plays a record on the battle screen. The player's own attack ends in its result, any other in the arena's menu.
class BattleReportView : public BattleScreen {
public:
    void setBattleReport(const Bytes& reportObj, int32_t ownCamp, std::optional<RecordResultInfo> recordResult);
    void show() override;                           // what is no record gives a toast and the arena
    bool rewarded(const RecordResultInfo& result);  // of the player's own attack, while it plays
    void close() override;

    Ref<BattleReport> battle;  // null while it is closed

    void readyBattle(bool isAuto, const Callback<void()>& start) override;
    void battleResult() override;

private:
    Fighters updateBattleData() override;
    void startBattle() override { battle->start(); }
    void enterFrame(double ms) override { battle->enterFrame(ms); }
    bool isAtStake() const override { return false; }
    void reopenResult() override;

    void battleResultHandler();
    void showMenu();

    Bytes next_;           // what show() starts
    int32_t ownCamp_ = 0;  // the player's side in it
    std::optional<RecordResultInfo> nextResult_, recordResult_;
    bool isInMenu_ = false;
};
