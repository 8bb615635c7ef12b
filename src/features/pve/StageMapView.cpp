#include "features/pve/StageMapView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(stagemap, StageMapView)
