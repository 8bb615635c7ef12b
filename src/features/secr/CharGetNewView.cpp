#include "features/secr/CharGetNewView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(charGetNewView, CharGetNewView)
