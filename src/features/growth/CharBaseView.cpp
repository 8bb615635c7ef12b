#include "features/growth/CharBaseView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(charBaseView, CharBaseView)
