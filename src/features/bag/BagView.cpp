#include "features/bag/BagView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(bagView, BagView)
