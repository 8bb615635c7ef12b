#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/shop_sales.h"

// The bag's junk and what it would bring. The button names no item: the server sells by its own rule.
class ShopSalesPanel : public DialogPanel<ShopSalesBasePanel> {
public:
    void setData(const std::vector<Value>& salesList);  // of ItemInfoData

private:
    void configUI() override;
};

class ShopSalesView : public PanelScreen<ShopSalesPanel> {
public:
    void setData(const std::vector<Value>& salesList) { panel().setData(salesList); }
};
