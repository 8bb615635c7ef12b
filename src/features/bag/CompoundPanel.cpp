/*
 * Draws one step of a recipe: the chain of items that leads to it and, below, either its
 * ingredients with the amounts owned and required, or the places where the item can be got.
 * setData picks between the two by whether there are ingredients. Taps are told through onPlace
 * and onIngredient as positions in the lists that were given. Reckoning shares out the owned
 * pieces among slots that name the same item.
 */
#include "features/bag/CompoundPanel.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/bag/ItemGrid.h"
#include "features/player/HumanController.h"
#include "widgets/dropStages.h"

// The first call for an id notes what that slot requires, and a later call gets what is left after
// it. With 5 owned and 3 required in each of two slots, the first call gives 5 and the second 2,
// which is too few. Since a call changes the state, each pass over a recipe needs a fresh
// Reckoning and one call for each slot.
int32_t Reckoning::available(const ItemInfoData& ingredient)
{
    // An id not met before gets a 0 here, and the reference lets the line below write into the
    // map.
    int32_t& needed = needed_[ingredient.id];
    // Can fall below zero: with 1 owned and 3 noted it is -2, which is returned as 0.
    const int64_t left = int64_t(ingredient.ownCnt) - needed;
    if (needed == 0) needed = ingredient.reqCnt;
    return int32_t(std::max<int64_t>(left, 0));
}

void CompoundPanel::configUI()
{
    selectCompound_btnClose->onClick = {this, &BasePanel::close};
    selectCompound_getStageGroup_getStageList->setCellRender<BcGetStageSmallCell>();

    crumbs_ = {selectCompound_itemIconList, selectCompound_itemList0, selectCompound_itemList1, selectCompound_itemList2};
    // firstCrumb_ is read at the tap and not here, so the handlers stay right when the chain grows
    // and its visible part moves.
    for (size_t i = 0; i < crumbs_.size(); ++i) crumbs_[i]->onTap([this, i] { onPlace(firstCrumb_ + i); });

    // Slots are filled from the front of these lists, so a single ingredient lands in
    // GItemCompound2 of this tree.
    oddSlots_ = {selectCompound_compoundTree_compoundTree135_GItemCompound2,
                 selectCompound_compoundTree_compoundTree135_GItemCompound1,
                 selectCompound_compoundTree_compoundTree135_GItemCompound3};
    evenSlots_ = {
        selectCompound_compoundTree_compoundTree24_GItemCompound2, selectCompound_compoundTree_compoundTree24_GItemCompound3,
        selectCompound_compoundTree_compoundTree24_GItemCompound1, selectCompound_compoundTree_compoundTree24_GItemCompound4};
    for (const auto& slots : {oddSlots_, evenSlots_})
        for (size_t i = 0; i < slots.size(); ++i) slots[i]->onTap([this, i] { onIngredient(i); });
}

void CompoundPanel::setData(int32_t moneyCnt, const std::vector<ItemInfoData>& chain, const std::vector<ItemInfoData>& items)
{
    // The chain must hold at least one item, and its last is the one shown.
    const ItemInfoData& item = chain.back();
    const bool hasRecipe = !items.empty();
    setItemIconList(chain);
    selectCompound_selectName->text(item.name);
    selectCompound_compoundTree->visible(hasRecipe);
    selectCompound_getStageGroup->visible(!hasRecipe);
    selectCompound_btnEquip->label(getLang(hasRecipe ? "lang_21" : "lang_22"));
    selectCompound_btnEquip->skin(BaseButton::Look::up, hasRecipe ? "btn_gold_n" : "btn_sky_n");
    selectCompound_btnEquip->skin(BaseButton::Look::down, hasRecipe ? "btn_gold_d" : "btn_sky_d");
    selectCompound_compoundMoney->visible(hasRecipe);
    if (!hasRecipe) return showSources(item);
    selectCompound_compoundMoney->text(greenOrRed(getLang("compoundMoney", {moneyCnt}), Controller::human().gold() >= moneyCnt));
    make<ItemProxy>(selectCompound_compoundTree_selectItem)->setData(item, false);
    setItems(items);
}

void CompoundPanel::setItemIconList(const std::vector<ItemInfoData>& chain)
{
    // Only the end of a long chain fits. With six items and four crumbs the first shown is 6 - 4 =
    // 2; with three items it is 3 - 3 = 0, and the fourth crumb is hidden.
    firstCrumb_ = chain.size() - std::min(chain.size(), crumbs_.size());
    for (size_t i = 0; i < crumbs_.size(); ++i) {
        const size_t place = firstCrumb_ + i;
        crumbs_[i]->visible(place < chain.size());
        if (place >= chain.size()) continue;
        const auto crumb = make<BcNextitemBaseProxy>(crumbs_[i]);
        crumb->arrow->visible(place > 0);
        make<ItemProxy>(crumb->itemIconList)->setData(chain[place], false);
    }
}

// Of more than four ingredients the first four are shown.
void CompoundPanel::setItems(const std::vector<ItemInfoData>& items)
{
    const size_t count = std::min(items.size(), evenSlots_.size());
    const bool isOdd = count % 2 == 1;
    selectCompound_compoundTree_compoundTree135->visible(isOdd);
    selectCompound_compoundTree_compoundTree135_line3->visible(count == 3);
    selectCompound_compoundTree_compoundTree24->visible(!isOdd);
    selectCompound_compoundTree_compoundTree24_line4->visible(count == 4);

    const auto& slots = isOdd ? oddSlots_ : evenSlots_;
    for (size_t i = 0; i < slots.size(); ++i) slots[i]->visible(i < count);
    Reckoning reckoning;
    for (size_t turn = 0; turn < count; ++turn) {
        // The turns 0 to 3 give the indexes 2, 3, 0 and 1. When an outer and an inner slot name
        // the same item, the outer one thus gets its pieces first.
        const size_t i = count == 4 ? (turn + 2) % 4 : turn;  // of four, the outer two count first
        const int32_t available = reckoning.available(items[i]);
        const std::string share = StringUtils::outOf(available, items[i].reqCnt);
        make<ItemProxy>(slots[i])->setData(items[i], false);
        make<IngredientBaseProxy>(slots[i])->itemNum->text(greenOrRed(share, available >= items[i].reqCnt));
    }
}

void CompoundPanel::showSources(const ItemInfoData& item)
{
    make<ItemProxy>(selectCompound_getStageGroup_icon)->setData(item, false);
    selectCompound_getStageGroup_getStageList->dataProvider(item.stageSis);
    selectCompound_getStageGroup_elsewhere->visible(item.stageSis.empty());
    // Shops are named only for an item that no stage drops, as this text is hidden otherwise.
    selectCompound_getStageGroup_elsewhere->text(item.shopSis.empty() ? getLang("craft_noSource") : item.shopSis);
}
