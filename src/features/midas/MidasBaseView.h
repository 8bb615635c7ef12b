#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// Exchanges diamonds for gold. Not written yet.
class MidasBaseView : public IView {
public:
    void show() override { Log::info("MidasBaseView opens"); }
    void close() override {}
};
