/*
 * Shows a group of cut-ins in turn and runs their callbacks together at the end, while group_ is
 * still filled, so a cut-in that a callback asks for joins the next group.
 */
#include "features/fight/BattleSkillCutIn.h"

void BattleSkillCutIn::setCutIn(CutIn cutIn)
{
    if (isPlaying()) return waiting_.push_back(std::move(cutIn));
    group_.push_back(std::move(cutIn));
    play();
}

void BattleSkillCutIn::advance(double ms)
{
    if (!isPlaying()) return;
    if (left_ > 0) {
        left_ -= ms;
        return;
    }
    if (played_ == group_.size()) {
        for (size_t i = 0; i < group_.size(); ++i) group_[i].callback();
        group_ = std::exchange(waiting_, {});
        played_ = 0;
    }
    if (isPlaying()) play();
}

void BattleSkillCutIn::play()
{
    left_ = 1000;
    onPlay(group_[played_++]);
}
