#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"
#include "features/fight/BattleReportDataParse.h"

// Plays a battle's record. Not written yet.
class BattleReportView : public IView {
public:
    void setBattleReport(const Bytes& /*reportObj*/, std::optional<RecordResultInfo> /*recordResult*/) {}
    void show() override { Log::info("BattleReportView opens"); }
    void close() override {}
};
