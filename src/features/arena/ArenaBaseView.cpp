#include "features/arena/ArenaBaseView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(arenaView, ArenaBaseView)
