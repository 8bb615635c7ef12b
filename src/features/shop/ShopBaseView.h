#pragma once
#include "core/ui/panels/PanelView.h"
#include "model/ShopConst.h"

// The shops, one at a time. It opens when the goods have come, and then offers to buy the bag's junk.
class ShopBaseView : public PanelScreen<class ShopBasePanel> {
public:
    // The one that show() asks for. Paging does not change it, and it decides where closing leads.
    int32_t shopId = ShopConst::SHOP_ID_1;

    void enter(int32_t shop);  // sets it, and shows

private:
    void request() override;
    void refresh() override;
    void closing() override;

    void showShop(const Notification& note);
    void markSold(const Notification& note);

    int32_t shownId_ = 0;  // new goods of the same shop leave the list where the player has scrolled it
};
