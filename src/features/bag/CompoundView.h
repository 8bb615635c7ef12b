#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// Makes items of others. Not written yet.
class CompoundView : public IView {
public:
    void show() override { Log::info("CompoundView opens"); }
    void close() override {}
    int32_t id = -1;  // the item shown
};
