#include "features/sign/SignControll.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(sign, SignControll)
