#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// Shows a new secretary. Not written yet.
class CharGetNewView : public IView {
public:
    static constexpr uint32_t UID = 4206410;  // of its layout: the popup of rewards waits while such a panel is under way

    void show() override { Log::info("CharGetNewView opens"); }
    void close() override {}
    void setData(const Value& secretary) { this->secretary = secretary; }
    Value secretary;
};
