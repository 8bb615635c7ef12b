#pragma once
#include "core/log/Log.h"

// The tutorial. Not written yet.
namespace GuideManager {

inline void init(const std::string& completedSteps) { Log::info("tutorial, after", completedSteps); }
inline void endGuide() {}
inline bool isExistGuide() { return false; }  // a step waits for a tap on its target

}  // namespace GuideManager
