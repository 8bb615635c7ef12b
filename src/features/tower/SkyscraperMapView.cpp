#include "features/tower/SkyscraperMapView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(skyscraperMapView, SkyscraperMapView)
