/*
 * Shows stacks in a grid and the chosen one in detail beside it. Both setData() and follow() fill
 * the list first and then call select(), which moves the frame, remembers the stack and refreshes
 * the details. The framed index lives in ItemController, where the cells read it too, while the
 * stack itself is remembered here. A tapped cell only sends a notification with its stack and
 * index, and choosing is left to whoever hears it.
 */
#include "features/bag/ItemGrid.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/ui/UIConst.h"
#include "core/utils/StringUtils.h"
#include "engine/display/Stage.h"
#include "features/bag/ItemController.h"
#include "features/bag/ItemSalesView.h"
#include "model/CurrencyConst.h"
#include "widgets/cells.h"
#include "widgets/pictures.h"

namespace {

class ItemGridCell : public ItemCellOf<BcGridItemBaseCell> {
public:
    explicit ItemGridCell(uint32_t tapped) : tapped_(tapped) {}

private:
    void configUI() override
    {
        onTap([this] { Core::sendNotification(tapped_, data(), {}, {index()}); });
    }
    void fill(const Value& stack) override
    {
        ItemCellOf::fill(stack);
        // Set at each fill, because a cell may come to show another index than the one it was
        // framed for.
        itemSelected(index() == Controller::item().selectedItemIndex);
    }

    uint32_t tapped_;
};

}  // namespace

ItemGrid::ItemGrid(Ref<Group> page, uint32_t cellTapped) : ItemGridBaseProxy(std::move(page)), cellTapped_(cellTapped) {}

void ItemGrid::init()
{
    ItemGridBaseProxy::init();
    icon_ = make<ItemProxy>(selectItem_selectIcon);
    ItemList->setCellRender([tapped = cellTapped_] { return Ref<BaseCell>(make<ItemGridCell>(tapped)); });
    selectItem_btnSale->onClick = {this, &ItemGrid::sell};
}

void ItemGrid::setData(Value stacks)
{
    showStacks(std::move(stacks));
    select(0);
    ItemList->updateListPositionByPosition(0);
}

void ItemGrid::follow(Value stacks)
{
    showStacks(std::move(stacks));
    // The search needs the new list in place but the old selected_, so it runs after showStacks()
    // and before select() replaces that stack.
    select(placeOfSelected());
}

void ItemGrid::showStacks(Value stacks)
{
    const bool isEmpty = stacks.size() == 0;
    ItemList->dataProvider(std::move(stacks));
    ItemList->visible(!isEmpty);
    itemListM->visible(!isEmpty);
    selectItem->visible(!isEmpty);
    emptyBed->visible(isEmpty);
    empty->visible(isEmpty);
}

// 0 when it is gone.
int ItemGrid::placeOfSelected() const
{
    const ItemInfoData* chosen = selectedItemInfo();
    if (!chosen) return 0;
    const auto& stacks = ItemList->dataProvider().items();
    // Compared by uuid, since a changed stack comes as a new record.
    const auto isChosen = [chosen](const Value& stack) { return stack.as<ItemInfoData>().uuid == chosen->uuid; };
    const int before = Controller::item().selectedItemIndex;
    // The old index is tried first, which spares the search when nothing has moved.
    if (before < int(stacks.size()) && isChosen(stacks[size_t(before)])) return before;
    const auto found = std::ranges::find_if(stacks, isChosen);
    return found == stacks.end() ? 0 : int(found - stacks.begin());
}

void ItemGrid::select(int index)
{
    // The old frame must go before the index changes, as frame() finds its cell by that index.
    frame(false);
    Controller::item().selectedItemIndex = index;
    frame(true);
    const Value next = ItemList->dataProvider()[index];
    // A touch begun on the details of one stack must not end as a click on those of another, such
    // as a sale.
    if (!selected_.isStill(next)) engine::Stage::instance().cancelTouchOn(selectItem.get());
    selected_ = next;
    if (const ItemInfoData* item = selectedItemInfo()) updateSelectedItemInfo(*item);
}

// Clears only the frame and the shared index; selected_ stays, so the details can still be read.
void ItemGrid::dropFrame()
{
    frame(false);
    Controller::item().selectedItemIndex = 0;
}

void ItemGrid::frame(bool shown)
{
    // There may be no cell for this index; fill() then sets the frame once one is made. The cast
    // holds because init() lets the list make ItemGridCells only.
    if (BaseCell* cell = ItemList->getRenderByIndex(Controller::item().selectedItemIndex))
        static_cast<ItemGridCell*>(cell)->itemSelected(shown);
}

void ItemGrid::updateSelectedItemInfo(const ItemInfoData& item)
{
    icon_->setData(selected_);
    selectItem_selectName->text(nameInItsColour(item));
    selectItem_selectNum->text(getLang("holdNum", {item.ownCnt}));
    selectItem_selectText->text(item.desc);
    // What cannot be sold keeps the last currency icon, shows a text in place of the price and
    // hides the button.
    if (item.canSell) showPicture(selectItem_selectMoneyicon, CurrencyConst::getCurrencyResByType(item.sellPriceType, true));
    selectItem_moneyNum->text(item.canSell ? std::to_string(item.sellPrice) : getLang("lang_5"));
    selectItem_btnSale->visible(item.canSell != 0);
    onSelected(item);
}

void ItemGrid::sell()
{
    if (!selectedItemInfo()) return;
    View::sell().setData(*selectedItemInfo());
    View::sell().show();
}

std::string greenOrRed(const std::string& text, bool isEnough)
{
    return StringUtils::getHtmlTextWidthColor("<b>" + text + "</b>", isEnough ? UIConst::COLOR_GREEN : UIConst::COLOR_RED);
}
