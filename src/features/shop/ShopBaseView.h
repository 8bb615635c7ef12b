#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// A shop. Not written yet.
class ShopBaseView : public IView {
public:
    void show() override { Log::info("ShopBaseView opens", shopId); }
    void close() override {}

    int32_t shopId = 0;  // of ShopConst: the one that opens next
};
