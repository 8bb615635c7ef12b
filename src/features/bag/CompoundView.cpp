/*
 * Leads the player through nested recipes. Going down, going back and refreshing only ask for a
 * recipe and note the place it will take; onShowPanel changes the chain when the answer comes.
 * Crafting sends its request and waits for crafted, which asks for the recipe one step up or,
 * after the first item, returns to where the player began.
 */
#include "features/bag/CompoundView.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/ui/panels/PanelLayer.h"
#include "core/ui/panels/Screen.h"
#include "features/bag/CompoundPanel.h"
#include "features/bag/ItemMessage.h"
#include "features/growth/SpiritEquipView.h"

DEFINE_SCREEN(compoundView, CompoundView)

namespace {

bool isOnFragments() { return View::screen().panel->hasShow(PanelConst::PANEL_PIECE_COMPOUND); }

bool isAllThere(const std::vector<ItemInfoData>& ingredients)
{
    // One Reckoning serves the whole list, so that pieces are not counted in full for each slot
    // that names the same item.
    Reckoning reckoning;
    return std::ranges::all_of(ingredients, [&](const ItemInfoData& one) { return reckoning.available(one) >= one.reqCnt; });
}

}  // namespace

Ref<BasePanel> CompoundView::makePanel()
{
    auto tree = make<CompoundPanel>();
    tree->onPlace = {this, &CompoundView::goBackTo};
    tree->onIngredient = {this, &CompoundView::goDownTo};
    tree->selectCompound_btnEquip->onClick = {this, &CompoundView::craftOrGoBack};
    return tree;
}

void CompoundView::showFor(int32_t item)
{
    // Set before show, because request asks for the recipe of this id.
    id = item;
    show();
}

void CompoundView::request()
{
    // On the way back from a chapter's map neither is open, and it still belongs where it began.
    if (isOnFragments())
        beganOnFragments_ = true;
    else if (View::spiritEquipView().isActive())
        beganOnFragments_ = false;
    hear(NotificationConst::OPEN_COMPOUND_PANEL, {this, &CompoundView::onShowPanel});
    ask(id, 0);
}

// Asks for the place of the shown item itself, so that the answer replaces it. The chain must not
// be empty.
void CompoundView::refresh() { ask(chain_.back().id, chain_.size() - 1); }

void CompoundView::clear()
{
    id = 0;
    ingredients_.clear();
    beganOnFragments_ = false;
}

void CompoundView::ask(int32_t item, size_t place)
{
    id = item;
    askedPlace_ = place;
    ItemCGMessage::CG_ITEM_COMBINE_LIST(id);
}

void CompoundView::onShowPanel(const Notification& note)
{
    const Value mainItems = note.args[1];
    if (mainItems.as<std::vector<ItemInfoData>>().empty()) return;
    const ItemInfoData& item = mainItems.as<std::vector<ItemInfoData>>().front();
    // Found before the chain changes. A refresh of the same item leaves the list of stages where
    // the player has scrolled it.
    const bool isAnother = chain_.empty() || chain_.back().id != item.id;
    // From A, B, C a step back to A asks for place 0 and leaves only the answer; an ingredient of
    // C asks for place 3, which cuts nothing.
    chain_.resize(std::min(chain_.size(), askedPlace_));
    // An answer for the item already at the end replaces it, as when a refresh is answered after a
    // step down has been asked.
    if (!chain_.empty() && chain_.back().id == item.id) chain_.pop_back();
    chain_.push_back(item);
    ingredients_ = note.args[2].as<std::vector<ItemInfoData>>();
    panel().setData(note.args[0].integer(), chain_, ingredients_);
    if (isAnother) panel().selectCompound_getStageGroup_getStageList->updateListPositionByPosition(0);
    open();
}

void CompoundView::goBackTo(size_t place)
{
    if (place + 1 < chain_.size()) ask(chain_[place].id, place);
}

void CompoundView::goDownTo(size_t ingredient)
{
    if (ingredient < ingredients_.size()) ask(ingredients_[ingredient].id, chain_.size());
}

void CompoundView::craftOrGoBack()
{
    if (chain_.empty()) return;
    const bool isRoot = chain_.size() == 1;
    if (ingredients_.empty() && isRoot) return leave(false);
    // The chain has at least two items here, so the subtraction cannot wrap.
    if (ingredients_.empty()) return goBackTo(chain_.size() - 2);
    if (!isAllThere(ingredients_)) return Alert::showText(getLang("lang_103"));

    const int32_t shown = chain_.back().id;
    if (isRoot) {
        id = -1;
        close();
    } else {
        // Prepares the step up for crafted: from A, B, C the place is 1 and the id that of B.
        askedPlace_ = chain_.size() - 2;
        id = chain_[askedPlace_].id;
    }
    ItemCGMessage::CG_ITEM_COMBINE(shown);
}

void CompoundView::crafted()
{
    if (isActive()) return ItemCGMessage::CG_ITEM_COMBINE_LIST(id);
    // Only the -1 set by craftOrGoBack marks the first item of the chain as crafted; other ids
    // need nothing once the screen is closed.
    if (id != -1) return;
    id = 0;
    if (!isOnFragments()) leave(true);
}

void CompoundView::leave(bool isCrafted)
{
    close();
    if (!beganOnFragments_) View::spiritEquipView().comeBack(isCrafted);
}
