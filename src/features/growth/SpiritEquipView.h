#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// What is in an equipment slot, and what could be. Not written yet.
class SpiritEquipView : public IView {
public:
    void show() override { Log::info("SpiritEquipView opens"); }
    void close() override {}
    void resetData() {}
};
