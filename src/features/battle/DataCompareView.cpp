#include "features/battle/DataCompareView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(dataCompare, DataCompareView)
