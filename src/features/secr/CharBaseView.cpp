/*
 * Registers CharBaseView as the screen that View::charBaseView() hands out.
 */
#include "features/secr/CharBaseView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(charBaseView, CharBaseView)
