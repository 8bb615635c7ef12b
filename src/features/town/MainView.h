#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// The bars around the town. Not written yet.
class MainView : public IView {
public:
    void show() override { Log::info("MainView opens"); }
    void close() override {}
    void showBoard(const std::string& text) { Log::info("broadcast", text); }
};
