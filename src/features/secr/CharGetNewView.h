#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// Shows a new secretary. Not written yet.
class CharGetNewView : public IView {
public:
    void show() override { Log::info("CharGetNewView opens"); }
    void close() override {}
    void setData(const Value& secretary) { this->secretary = secretary; }
    Value secretary;
};
