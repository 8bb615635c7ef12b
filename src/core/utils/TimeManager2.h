#pragma once
#include "core/names.h"

// Timeouts and intervals that display frames drive, in milliseconds. Between endTimer() and startTimer()
// they stand still.
namespace TimeManager2 {

int32_t setTimeout(Callback<void()> callback, double dur);  // returns a handle
int32_t setInterval(Callback<void()> callback, double dur);
bool clearTimeUint(int32_t handle);
void clearAll();
void startTimer();
void endTimer();

}  // namespace TimeManager2
