#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"
#include "model/secretaries.h"

// What a new star has brought. Not written yet.
class CharStarupResultView : public IView {
public:
    void show() override { Log::info("CharStarupResultView opens"); }
    void close() override {}
    void setData(Long, int32_t /* oldStar */, int32_t /* newStar */, const std::vector<SecrResultInfoData>&) {}
};
