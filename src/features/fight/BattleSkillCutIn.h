#pragma once
#include "core/names.h"

// Cut-ins take turns here, each for a second, while the battle stands still. Those that were asked for
// while others played go on together when the last of them has played.
class BattleSkillCutIn {
public:
    struct CutIn {
        std::string roleRes;  // whose card art
        std::string cutin;    // the timeline's key
        bool isMirror = false;
        Callback<void()> callback;  // the skill goes on
    };
    Callback<void(const CutIn&)> onPlay;

    void setCutIn(CutIn cutIn);
    void advance(double ms);
    bool isPlaying() const { return !group_.empty(); }

private:
    void play();

    std::vector<CutIn> group_, waiting_;
    size_t played_ = 0;  // of the group
    double left_ = 0;    // ms
};
