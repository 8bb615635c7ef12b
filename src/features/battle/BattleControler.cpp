#include "features/battle/BattleControler.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(battle, BattleControler)
