#pragma once
#include "core/log/Log.h"

// The tutorial. It plays stories; the guides are not written yet.
namespace GuideManager {

inline void init(const std::string& completedSteps) { Log::info("tutorial, after", completedSteps); }
inline void checkLevel(int32_t level) { Log::info("tutorial, at level", level); }
inline void checkTask(int32_t id) { Log::info("tutorial, after mission", id); }
inline bool checkCharterStage(int32_t /*chapter*/, int32_t /*stage*/, int32_t /*difficulty*/) { return false; }
inline bool readyGuide(int32_t id, bool /*isCmd*/ = false)
{
    Log::info("tutorial, guide", id);
    return false;
}
void readyStory(const std::string& id, Callback<void()> callback = {});
inline void endGuide() {}

// The moments of a battle. True: the tutorial has taken over, and calls back when the battle may go on.
inline bool checkWave(const std::string& /*opp*/, int32_t /*wave*/, Callback<void()> /*callback*/ = {}) { return false; }
inline bool checkBattleGuide(const std::string& /*opp*/, Callback<void()> /*callback*/, int32_t /*globalPos*/ = -1)
{
    return false;
}
inline bool isExistGuide() { return false; }  // a step waits for a tap on its target

}  // namespace GuideManager
