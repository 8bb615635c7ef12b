#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"
#include "features/pve/PveStageInfoData.h"

// The tower's floors. Not written yet.
class SkyscraperMapView : public IView {
public:
    void show() override { Log::info("SkyscraperMapView opens"); }
    void close() override {}
    void onShowPanel(const ChapterData& /*tower*/) {}
};
