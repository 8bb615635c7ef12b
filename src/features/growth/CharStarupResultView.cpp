#include "features/growth/CharStarupResultView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(charStarupResultView, CharStarupResultView)
