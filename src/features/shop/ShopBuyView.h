#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/shop/ShopData.h"
#include "layouts/shop_buy.h"

// One slot with its price, and the secretaries who need it. The button asks for it whatever the player has.
class ShopBuyPanel : public DialogPanel<ShopBuyBasePanel> {
public:
    void setData(const ShopData& goods);
    bool isOfferedBy(const OpenShop& shop) const;  // the same in the same slot, at the same price

private:
    void configUI() override;
    void showDescription();
    void showNeeders();
    void buy();

    ShopData goodsData_;
};

class ShopBuyView : public PanelScreen<ShopBuyPanel> {
public:
    void setData(const ShopData& goods) { panel().setData(goods); }
};

void showPriceOf(const ShopData& goods, const Ref<SkinImage>& icon, Text& amount);  // red when the player is short
