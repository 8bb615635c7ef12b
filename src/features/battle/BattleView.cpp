#include "features/battle/BattleView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(battle, BattleView)
