#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// The bag. Not written yet.
class BagView : public IView {
public:
    void show() override { Log::info("BagView opens"); }
    void close() override {}
    Value selectedItemInfo;
};
