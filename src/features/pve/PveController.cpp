#include "features/pve/PveController.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(pve, PveController)
