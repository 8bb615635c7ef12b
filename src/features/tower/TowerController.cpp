#include "features/tower/TowerController.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(tower, TowerController)
