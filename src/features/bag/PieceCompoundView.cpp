/*
 * Shows the bag's stacks of two item types in a grid filtered by a tab. Opening the screen and
 * clicking a tab go through showTab, which sorts; a bag notification goes through bagChanged,
 * which hands over the fresh list unsorted. Both read the bag anew by way of piecesOfTab, so no
 * list is cached here.
 */
#include "features/bag/PieceCompoundView.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/utils/DataUtil.h"
#include "features/bag/CompoundView.h"
#include "features/bag/ItemController.h"
#include "model/ItemConst.h"
#include "model/orders.h"

DEFINE_SCREEN(pieceCompoundView, PieceCompoundView)

void PieceCompoundView::opened()
{
    hear(NotificationConst::OPEN_BAG_PANEL, {&panel(), &PieceCompoundPanel::bagChanged});
    hear(NotificationConst::SELECT_PIECE_ITEM,
         [this](const Notification& note) { panel().grid->select(note.args[0].integer()); });
    panel().tabItemlist->select(0);
    panel().showTab();
}

void PieceCompoundPanel::configUI()
{
    tabItemlist->onClick = [this](TabBar&) { showTab(); };
    selectItem_btnCompound->onClick = {this, &PieceCompoundPanel::compound};
    grid->onSelected = [this](const ItemInfoData& piece) {
        selectItem_compoundPieceNum->text(greenOrRed(getLang("lang_24", {piece.reqCnt}), piece.ownCnt >= piece.reqCnt));
    };
}

std::vector<ItemInfoData> PieceCompoundPanel::piecesOfTab() const
{
    using namespace ItemConst;
    // Indexed by the selected tab: 0 gives both types, 1 fragments, 2 reels. The tab list must not
    // have more entries than this table has rows.
    static const std::vector<int32_t> types[] = {{EQUIP_FRAGMENT, REEL_ITEM}, {EQUIP_FRAGMENT}, {REEL_ITEM}};
    std::vector<ItemInfoData> pieces;
    for (int32_t type : types[tabItemlist->selectedIndex()]) {
        const Value stacks = Controller::item().getItemListByType(type);
        for (const Value& stack : stacks.items()) pieces.push_back(stack.as<ItemInfoData>());
    }
    return pieces;
}

void PieceCompoundPanel::showTab()
{
    std::vector<ItemInfoData> pieces = piecesOfTab();
    Order::SORT_ITEM_CAN_PIECE(pieces);
    grid->setData(DataUtil::listOf(pieces));
}

void PieceCompoundPanel::bagChanged() { grid->follow(DataUtil::listOf(piecesOfTab())); }

void PieceCompoundPanel::compound()
{
    const ItemInfoData* piece = grid->selectedItemInfo();
    if (!piece) return;
    // Owning exactly the required number is enough: with reqCnt 20, owning 19 gives the message
    // and 20 opens the crafting screen.
    if (piece->ownCnt < piece->reqCnt) return Alert::showText(getLang("lang_102"));
    View::compoundView().showFor(piece->combineId);
}
