#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"
#include "model/secretaries.h"

// One secretary in detail. Not written yet.
class CharBaseView : public IView {
public:
    void show() override { Log::info("CharBaseView opens"); }
    void close() override {}
    void setStateData(Long /*id*/) {}
    void setEquipData(const std::vector<SecrItemInfoData>&, int32_t /* the row, or -1 for all */) {}
    void setSkillData(const std::vector<SecrSkillInfoData>&) {}
};
