#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// The bar along which the server's notices run. Not written yet.
class BroadCastView : public IView {
public:
    void show() override {}
    void close() override {}
    void showBoard(const std::string& value) { Log::info("broadcast", value); }
};
