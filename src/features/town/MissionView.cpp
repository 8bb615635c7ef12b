/*
 * Registers the mission view under the name by which FunctionList reaches it.
 */
#include "features/town/MissionView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(missionView, MissionView)
