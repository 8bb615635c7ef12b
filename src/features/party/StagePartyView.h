#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// Where a party is put together before a battle. Not written yet.
class StagePartyView : public IView {
public:
    void show() override { Log::info("StagePartyView opens"); }
    void close() override {}
    int32_t deployDataType = 1;  // the line-up that is being edited
};
