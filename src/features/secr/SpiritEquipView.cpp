/*
 * Ties the name spiritEquipView to its screen class SpiritEquipView.
 */
#include "features/secr/SpiritEquipView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(spiritEquipView, SpiritEquipView)
