/*
 * Shows the player's items by tab and offers the action that fits the selected one. If the items
 * are already held the view opens at once; otherwise it asks the server, and the notification
 * opens it through bagChanged. While it is open, the same notification brings the grid up to date.
 */
#include "features/bag/BagView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/bag/ItemController.h"
#include "features/bag/ItemInfoView.h"
#include "features/bag/ItemMessage.h"
#include "features/player/HumanController.h"
#include "model/CurrencyConst.h"
#include "model/ItemConst.h"

DEFINE_SCREEN(bagView, BagView)

void BagView::request()
{
    // Heard before the request goes out, so that the answer finds its listener.
    hear(NotificationConst::OPEN_BAG_PANEL, {this, &BagView::bagChanged});
    if (Controller::item().isHaveItemData())
        open();
    else
        ItemCGMessage::CG_ITEM_ENTER();
}

void BagView::opened()
{
    hear(NotificationConst::BAGITEM_CLICK, [this](const Notification& note) { panel().grid->select(note.args[0].integer()); });
    // The tab comes first, because stacksOfTab reads the selected index.
    panel().tabItemlist->select(0);
    panel().grid->setData(panel().stacksOfTab());
}

void BagView::bagChanged()
{
    if (!isOpen()) return open();
    ItemGrid& grid = *panel().grid;
    grid.follow(panel().stacksOfTab());
    // When the selected stack is used up, the selection moves to the first one.
    if (grid.selectedItemInfo() && grid.selectedItemInfo()->ownCnt <= 0) grid.select(0);
}

void BagPanel::configUI()
{
    tabItemlist->onClick = [this](TabBar&) { grid->setData(stacksOfTab()); };
    grid->onSelected = {this, &BagPanel::showActions};
    selectItem_btnUse->onClick = {this, &BagPanel::use};
    selectItem_btnInformation->onClick = {this, &BagPanel::inform};
}

Value BagPanel::stacksOfTab() const
{
    using namespace ItemConst;
    static constexpr int32_t types[] = {BUSSINESS_EQUIP, SCROLL_ITEM, SOUL_STONE, USE_ITEM};
    const int tab = tabItemlist->selectedIndex();
    // Tab 0 holds everything, so the types begin with tab 1, and tab 4 reads types[3]. A further
    // tab needs its own entry in the array.
    return tab == 0 ? Controller::item().bagList() : Controller::item().getItemListByType(types[tab - 1]);
}

void BagPanel::showActions(const ItemInfoData& item)
{
    selectItem_levelLimit->visible(Controller::human().level() < item.unlockLevel);
    selectItem_levelLimit->text(getLang("levelLimit", {item.unlockLevel}));
    selectItem_btnUse->visible(item.itemType == ItemConst::USE_ITEM);
    selectItem_btnInformation->visible(item.itemType != ItemConst::USE_ITEM);
}

void BagPanel::use()
{
    const ItemInfoData* item = grid->selectedItemInfo();
    if (!item) return;
    // Type 0 uses one piece right away. SECR_EXP hands the selection to the item controller before
    // the next view is shown, and other types do nothing.
    if (item->useGetType == 0) return ItemCGMessage::CG_ITEM_USE(item->uuid, 1);
    if (item->useGetType != CurrencyConst::SECR_EXP) return;
    Controller::item().selectedItemInfo = grid->selected();
    View::Any::itemUseView().show();
}

void BagPanel::inform()
{
    if (!grid->selectedItemInfo()) return;
    View::itemInfoView().panel().setData(*grid->selectedItemInfo());
    View::itemInfoView().show();
}
