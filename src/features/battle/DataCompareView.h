#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"
#include "features/fight/BattleReportDataParse.h"

// Who has dealt how much damage. Not written yet.
class DataCompareView : public IView {
public:
    void setCompareData(const std::vector<DataCompare>& /*own*/, const std::vector<DataCompare>& /*enemies*/) {}
    void show() override { Log::info("DataCompareView opens"); }
    void close() override {}
};
