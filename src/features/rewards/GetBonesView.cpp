#include "features/rewards/GetBonesView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(getBonesView, GetBonesView)
