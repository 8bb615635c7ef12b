#pragma once
#include <optional>

#include "core/mvc/Notification.h"
#include "engine/base/Timer.h"
#include "features/battle/BattleScreen.h"
#include "features/fight/Battle.h"
#include "features/fight/battleData.h"

struct RecordResultInfo;

// The battle that the player fights: wave after wave behind the curtain, then its end is told to the server, once.
// While one runs, the data of another and show() do nothing.
class BattleView : public BattleScreen {
public:
    void setPVEBattleData(int32_t type, std::vector<FighterData> myRoles, std::vector<WaveInfoData> waves);
    void setGuideBattleData(int32_t type, std::vector<WaveInfoData> waves);  // the first wave is the player's side
    void show() override;                                                    // without a wave nothing starts
    void close() override;

    Ref<Battle> battle;  // null while it is closed
    bool isBattleLock() const { return battle && !isEndTold_; }
    int32_t victoryCampPart() const { return battle ? battle->victoryCampPart : -1; }
    int32_t getStarCnt() const { return battle ? battle->getStarCnt() : 0; }

    void readyBattle(bool isAuto, const Callback<void()>& start) override;
    void battleResult() override;
    bool checkBattleGuide(Fighter& fighter, const Callback<void()>& goon) override;

private:
    Fighters updateBattleData() override;
    void startBattle() override;
    void enterFrame(double ms) override { battle->enterFrame(ms); }
    void funCallBack(int32_t code) override;
    bool isAtStake() const override { return !isEndTold_; }

    void autoBattleClick(bool isAuto);
    void useSuperSkill(size_t slot);
    void readyNextWave();
    void readyBattleHandler(bool isAuto);
    void guideEnd();
    void battleResultHandle();
    void exitBattleCallbackHandle();
    void resultArrived(const Notification& note);
    void showResult(RecordResultInfo record);
    Callback<void()> whileItLasts(std::function<void()> step) const { return {battle.get(), std::move(step)}; }

    int32_t nextType_ = 0;
    BattleData next_;     // what show() starts
    engine::Timer step_;  // the next wave in auto mode, or the result
    bool isWaitingForTap_ = false, isEndTold_ = false, isWaitingForServer_ = false;
};
