#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"
#include "model/secretaries.h"

// What a new rank has brought. Not written yet.
class CharRankupResultView : public IView {
public:
    void show() override { Log::info("CharRankupResultView opens"); }
    void close() override {}
    void setData(Long, int32_t /* oldHp */, int32_t /* newHp */, int32_t /* oldPower */, int32_t /* newPower */,
                 const std::vector<SecrSkillInfoData>&)
    {}
};
