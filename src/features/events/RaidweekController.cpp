#include "features/events/RaidweekController.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(raidweek, RaidweekController)
