#include "features/growth/CharRankupResultView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(charRankupResultView, CharRankupResultView)
