#include "features/secr/SecrController.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(secr, SecrController)
