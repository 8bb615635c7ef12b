#include "features/arena/ArenaReplayMenuView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(arenaReplayMenu, ArenaReplayMenuView)
