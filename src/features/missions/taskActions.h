#pragma once
#include "features/missions/TaskInfoData.h"

// What the player can do with a task.

void claimTask(int32_t id, bool isDaily);  // the list changes with the server's answer
void followTask(TaskInfoData task);        // opens the screen where it is worked on; a copy, as that may refill its row
