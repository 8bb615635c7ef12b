#pragma once
#include "core/log/Log.h"

// The tutorial. Not written yet.
namespace GuideManager {

inline void init(const std::string& completedSteps) { Log::info("tutorial, after", completedSteps); }
inline void endGuide() {}

}  // namespace GuideManager
