#include "features/bag/CompoundView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(compoundView, CompoundView)
