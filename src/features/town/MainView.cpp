#include "features/town/MainView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(mainView, MainView)
