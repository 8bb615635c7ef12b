#include "features/battle/BattleReportView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(battleReportPlayView, BattleReportView)
