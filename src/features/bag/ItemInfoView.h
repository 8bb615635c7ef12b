#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/item_info.h"
#include "model/items.h"

class ItemInfoPanel : public DialogPanel<ItemInfoBasePanel> {
public:
    void setData(const ItemInfoData& item);

private:
    void configUI() override;
};

// Where an item drops, who wears it and what is made of it.
class ItemInfoView : public PanelScreen<ItemInfoPanel> {
public:
    void show() override { toggle(); }
};
