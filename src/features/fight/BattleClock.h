#pragma once
#include "core/utils/TimeUints.h"
#include "features/fight/BattleSkillCutIn.h"
#include "features/fight/IBattleView.h"

// Why a battle stands still. It runs while there is no reason, and who gave one lifts only his own.
enum class Pause { wave, menu, tutorial, cutIn, harness };

// The time of a fight or of its replay: display frames become ticks of 50 ms. It begins before the first wave, paused.
class BattleClock {
public:
    explicit BattleClock(IBattleView& view);
    BattleClock(const BattleClock&) = delete;

    void enterFrame(double ms, const Callback<void()>& tick);  // since the last frame
    void step(const Callback<void()>& tick);                   // unseen: one pass of 50 ms
    int32_t fps = 1;                                           // speed
    double tickShare() const;                                  // how much of the next tick has passed, from 0 to 1

    void pause(Pause reason) { reasons(reasons_ | bit(reason)); }
    void goon(Pause reason) { reasons(reasons_ & ~bit(reason)); }
    bool isStill() const { return reasons_ != 0; }
    void playCutIn(BattleSkillCutIn::CutIn cutIn);  // without card art it goes on at once

    double battleTimerSec = 0;  // ms left in the wave
    bool countdown();           // one tick; false when the time is up

    TimeUints timeouts;   // stand still with the battle
    TimeUints wallClock;  // goes on

private:
    static unsigned bit(Pause reason) { return 1u << unsigned(reason); }
    void reasons(unsigned all);
    void advanceCutIns(double ms);

    IBattleView& view_;
    BattleSkillCutIn cutIns_;
    unsigned reasons_ = bit(Pause::wave);
    int32_t extraMS_ = 0;  // battle time that is not spent yet
};
