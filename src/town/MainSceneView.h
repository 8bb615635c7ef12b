#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// The town. Not written yet.
struct MainSceneView : IView {
    void show() override { Log::info("MainSceneView opens"); }
    void close() override {}
};
