#include "features/midas/MidasBaseView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(midasBaseView, MidasBaseView)
