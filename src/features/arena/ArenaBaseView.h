#pragma once
#include <optional>

#include "core/log/Log.h"
#include "core/mvc/IView.h"
#include "model/units.h"

// The arena. Not written yet.
class ArenaBaseView : public IView {
public:
    void show() override { Log::info("ArenaBaseView opens"); }
    void close() override {}

    std::optional<CompanyInfoData> curChanageCompanyData;  // who is challenged
};
