#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// The battle on screen. Not written yet.
class BattleView : public IView {
public:
    void show() override { Log::info("BattleView opens"); }
    void close() override {}
    void showPauseMenu() { Log::info("the battle's pause menu opens"); }
};
