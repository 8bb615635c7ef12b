#include "features/rank/RankController.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(rank, RankController)
