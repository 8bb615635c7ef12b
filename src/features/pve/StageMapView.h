#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// The map of a chapter. Not written yet.
class StageMapView : public IView {
public:
    void show() override { openPanel(-1, 1, -1); }
    void close() override {}
    void openPanel(int32_t id, int32_t stageType, int32_t stageid) { Log::info("StageMapView opens", id, stageType, stageid); }

    int32_t openPanelType = 0;  // where its close button leads; 0: nowhere
};
