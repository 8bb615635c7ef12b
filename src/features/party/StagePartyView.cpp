#include "features/party/StagePartyView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(stageparty, StagePartyView)
