#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// Diamonds for money, and what a VIP level brings. Not written yet.
class ChargeBaseView : public IView {
public:
    void show() override { Log::info("ChargeBaseView opens", isChangeVipProxy); }
    void close() override {}
    bool isChangeVipProxy = false;  // it opens on the VIP page
};
