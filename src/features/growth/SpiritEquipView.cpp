#include "features/growth/SpiritEquipView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(spiritEquipView, SpiritEquipView)
