/*
 * Turns display frames, or unseen passes, into battle ticks and holds these back while a reason to
 * pause stands. In a frame the wall clock moves first and regardless, then the cut-in, whose end
 * lifts its own pause. Battle timeouts and ticks follow only if nothing else holds them.
 */
#include "features/fight/BattleClock.h"

#include "features/fight/BattleConst.h"

BattleClock::BattleClock(IBattleView& view) : view_(view)
{
    cutIns_.onPlay = [this](const BattleSkillCutIn::CutIn& cutIn) {
        view_.playCutIn(cutIn.roleRes, cutIn.cutin, cutIn.isMirror);
    };
}

void BattleClock::enterFrame(double ms, const Callback<void()>& tick)
{
    wallClock.advance(ms);
    advanceCutIns(ms);
    if (isStill()) return;
    timeouts.advance(ms);
    extraMS_ += BattleConst::FRAME_TIME * fps;
    // Asked again after each tick, since a tick may pause the battle; the rest waits. At speed 1
    // the second frame makes 66, spends 50 and keeps 16.
    while (!isStill() && extraMS_ >= BattleConst::ACT_TIME) {
        extraMS_ -= BattleConst::ACT_TIME;
        tick();
    }
}

void BattleClock::step(const Callback<void()>& tick)
{
    advanceCutIns(BattleConst::ACT_TIME);
    if (isStill()) return;
    timeouts.advance(BattleConst::ACT_TIME);
    tick();
}

double BattleClock::tickShare() const { return std::min(1.0, double(extraMS_) / BattleConst::ACT_TIME); }

// Between waves the figures go on breathing.
void BattleClock::reasons(unsigned all)
{
    const bool wasFrozen = reasons_ & ~bit(Pause::wave), isFrozen = all & ~bit(Pause::wave);
    reasons_ = all;
    if (wasFrozen != isFrozen) view_.standStill(isFrozen);
}

void BattleClock::playCutIn(BattleSkillCutIn::CutIn cutIn)
{
    if (cutIn.roleRes.empty()) return cutIn.callback();
    pause(Pause::cutIn);
    cutIns_.setCutIn(std::move(cutIn));
}

void BattleClock::advanceCutIns(double ms)
{
    if (!cutIns_.isPlaying()) return;
    cutIns_.advance(ms);
    if (cutIns_.isPlaying()) return;
    view_.endCutIns();
    goon(Pause::cutIn);
}

bool BattleClock::countdown()
{
    // Tested before the subtraction: with 50 left, two more calls still answer true.
    if (battleTimerSec < 0) return false;
    battleTimerSec -= BattleConst::ACT_TIME;
    view_.countdownTimer(battleTimerSec);
    return true;
}
