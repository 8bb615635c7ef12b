/*
 * Ties the name charRankupResultView to its screen class CharRankupResultView.
 */
#include "features/secr/CharRankupResultView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(charRankupResultView, CharRankupResultView)
