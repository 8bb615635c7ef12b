#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/item_sales.h"
#include "model/items.h"

class ItemSalesPanel : public DialogPanel<ItemSalesBasePanel> {
public:
    void setData(const ItemInfoData& stack);
    void bagChanged();

private:
    void configUI() override;
    void count(int64_t pieces);  // as many of them as the stack has
    void sell();

    ItemInfoData itemInfoData_;
    int32_t sellNum_ = 0;
};

// Sells some pieces of one stack: setData(), then show(). What is left of the stack comes with the bag's next change.
class ItemSalesView : public PanelScreen<ItemSalesPanel> {
public:
    void setData(const ItemInfoData& stack) { panel().setData(stack); }
    void show() override { toggle(); }

private:
    void opened() override;
};
