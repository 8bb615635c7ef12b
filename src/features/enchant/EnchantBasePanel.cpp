/*
 * Lets the player pick an item of a secretary and feed it materials from the bag. updateHeadItem()
 * sets the secretary, pick() the slot, and updateEnchantList() starts a new choice_ for that item.
 * choice_ holds the chosen pieces and is shared with the list's cells, which keep no counts of
 * their own. enchant() sends it to the server, and enchanted(), bagChanged() and recordsChanged()
 * bring the screen up to date afterwards.
 */
#include "features/enchant/EnchantBasePanel.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/bag/ItemController.h"
#include "features/enchant/EnchantBaseView.h"
#include "features/secr/SecrMessage.h"
#include "model/SecrConst.h"
#include "widgets/cells.h"
#include "widgets/parts.h"
#include "widgets/pictures.h"

using namespace EnchantConst;

namespace {

// Also false for null, so an empty slot needs no check of its own.
bool isWorn(const ItemInfoData* item) { return item && item->sctype == SecrConst::SCTYPE_0; }

void showSlot(EnchantSlotBaseProxy& slot, const ItemInfoData* item)
{
    const bool worn = isWorn(item);
    showPicture(slot.itemBase, worn ? URLConst::getItemBaseRes(item->quality) : "item_base");
    showPicture(slot.itemImage, worn ? item->icon : "");
    showPicture(slot.itemQuality, worn ? URLConst::getItemQualityRes(item->quality) : "");
    const int32_t level = item ? getEnchantLevelByEnhProgress(item->quality, item->enhProgress) : 0;
    slot.itemEnchlv->bg(URLConst::getSecrStarsRes(level));
    // Centred anew each time, after the picture for the level has been set, from the widths of
    // both parts.
    slot.itemEnchlv->x((slot.itemBase->width() - slot.itemEnchlv->width()) / 2);
}

// A material, with how many pieces of it are chosen.
class BcEnchantCell : public ItemCellOf<BcEnchantBaseCell> {
    void configUI() override
    {
        itemQuality->onTap({this, &BcEnchantCell::addPiece});
        btnRemove->onClick = {this, &BcEnchantCell::removePiece};
    }

    void fill(const Value& row) override
    {
        ItemCellOf::fill(row);
        // With 2 of 5 pieces chosen this reads "2/5", with none chosen just "5".
        count->text((chosen() > 0 ? std::to_string(chosen()) + "/" : "") + std::to_string(material().ownCnt));
        btnRemove->visible(chosen() > 0);
    }

    void addPiece()
    {
        // Owning no more pieces is checked before the level, so when both apply the player reads
        // lang_117.
        if (chosen() >= material().ownCnt) return Alert::showText(getLang("lang_117"));
        if (choice().isMaxLevel()) return Alert::showText(getLang("lang_116"));
        // The notification carries the new total, not the step, to suit choose(), which replaces a
        // count.
        notify(NotificationConst::NOTIFY_UPDATE_ENCHANT_PROGRESS, ADD_ITEM, data(), chosen() + 1);
    }

    void removePiece()
    {
        if (chosen() > 0) notify(NotificationConst::NOTIFY_UPDATE_ENCHANT_PROGRESS, REMOVE_ITEM, data(), chosen() - 1);
    }

    // Looked up in the open panel at each call, so a cell shows a changed count as soon as it is
    // filled again.
    static const EnchantChoice& choice() { return View::enchantBaseView().panel().choice(); }
    const ItemInfoData& material() const { return data().as<ItemInfoData>(); }
    int32_t chosen() const { return choice().chosen(material().uuid); }
};

}  // namespace

void EnchantBasePanel::configUI()
{
    panelEffectType = PanelEffect::zoom;
    isClosePanelByClickMask = true;
    head_ = make<SecretaryHeadProxy>(enchantMain_charFace);
    for (const Ref<Group>& group :
         {enchantMain_charSpirits_item0, enchantMain_charSpirits_item1, enchantMain_charSpirits_item2,
          enchantMain_charSpirits_item3, enchantMain_charSpirits_item4, enchantMain_charSpirits_item5}) {
        // The capture takes the size before the push below, so the groups get slots 0 to 5, the
        // same numbers as their places in slots_.
        group->onTap([this, slot = int32_t(slots_.size())] { slotTapped(slot); });
        slots_.push_back(make<EnchantSlotBaseProxy>(group));
    }
    const auto openPicker = [] { View::Any::enchantSelectView().show(); };
    enchantMain_btnSelect->onClick = openPicker;
    enchantMain_charNone->onTap(openPicker);
    enchantMain_charFace->onTap(openPicker);
    enchantMain_enchantList->setCellRender<BcEnchantCell>();
    enchantMain_btnEnchant->onClick = {this, &EnchantBasePanel::enchant};
}

// Takes none as well, for no secretary, and then shows the parts that invite to choose one.
void EnchantBasePanel::updateHeadItem(const Value& secretary)
{
    secretary_ = secretary;
    const bool isThere = !secretary.isNone();
    head_->setData(secretary);
    enchantMain_charLevel->text(SecrConst::getSecrName(secretary));
    setVisible(isThere, enchantMain_charFace, enchantMain_charLevel, enchantMain_charSpirits);
    setVisible(!isThere, enchantMain_charNone, enchantMain_nobody, enchantMain_noSlots);
    enchantMain_waiting_hint_text->text(getLang(isThere ? "enchant_pickItem" : "enchant_about"));
    // A slot number means nothing for another secretary, so the selection is dropped. This needs
    // secretary_ set already, as showSlots() reads the items through it.
    pick(-1);
}

Value EnchantBasePanel::slotItem(int32_t slot) const { return secretary_[SecrConst::ITEMS][slot]; }

void EnchantBasePanel::showSlots()
{
    for (int32_t slot = 0; const auto& parts : slots_) {
        showSlot(*parts, slotItem(slot).is<ItemInfoData>());
        // Marks the other slots while one is selected; with no selection none is marked.
        parts->itemFit->visible(selectItemIndex_ >= 0 && slot != selectItemIndex_);
        ++slot;
    }
}

void EnchantBasePanel::slotTapped(int32_t slot)
{
    const auto* item = slotItem(slot).is<ItemInfoData>();
    // A tap on a slot without a worn item passes silently, while one of quality 0 is refused with
    // a message.
    if (!isWorn(item)) return;
    if (item->quality == 0) return Alert::showText(getLang("lang_115"));
    // A second tap on the selected slot does nothing, because pick() would throw away the chosen
    // materials.
    if (slot != selectItemIndex_) pick(slot);
}

// Selects a slot, or none with -1, and starts over without chosen pieces. The visibility comes
// first because it also shows enchantMain_noMaterials, which showMaterials() then hides if there
// is something to offer.
void EnchantBasePanel::pick(int32_t slot)
{
    selectItemIndex_ = slot;
    showSlots();
    setVisible(slot >= 0, enchantMain_itemBg, enchantMain_spititName, enchantMain_mainGs, enchantMain_spiritInfo,
               enchantMain_enchantPrelv, enchantMain_enchantNextlv, enchantMain_powerBar, enchantMain_powerText,
               enchantMain_bgList, enchantMain_enchantList, enchantMain_noMaterials, enchantMain_moneyBg, enchantMain_moneyIcon,
               enchantMain_moneyText, enchantMain_btnEnchant);
    enchantMain_waiting->visible(slot < 0);
    choice_ = {};
    // Empties the list and returns it to the top, so the next item's materials do not open halfway
    // down. choice_ is reset before, as the cells read it.
    enchantMain_enchantList->showFromTop(Value::list());
    if (slot >= 0) updateEnchantList(slotItem(slot).as<ItemInfoData>());
}

// Begins with the item's present quality and progress and with no pieces, so calling it for the
// same item discards what was chosen.
void EnchantBasePanel::updateEnchantList(const ItemInfoData& item)
{
    choice_ = {.quality = item.quality, .progress = item.enhProgress};
    showMaterials();
    enchantMain_spititName->text(item.name);
    enchantMain_mainGs->text(getEnchantNameByEnchantLevel(choice_.level()));
    enchantMain_spiritInfo->text(item.desc);
    showProgress();
}

// What is chosen stays so, as far as it is still there.
void EnchantBasePanel::showMaterials()
{
    // Keeps the old pieces aside and restarts the choice for the same item, with nothing chosen.
    const EnchantChoice before = std::exchange(choice_, {.quality = choice_.quality, .progress = choice_.progress});
    std::vector<Value> materials = Controller::item().bagList().items();
    // An item that yields no progress per piece is no material.
    std::erase_if(materials, [](const Value& stack) { return stack.as<ItemInfoData>().enhValuePer <= 0; });
    for (const Value& stack : materials) {
        const auto& material = stack.as<ItemInfoData>();
        // Five chosen with three left becomes three. A material that has left the bag is not
        // visited, so its pieces fall away.
        choice_.choose(material, std::min(before.chosen(material.uuid), material.ownCnt));
    }
    // Handed over after the counts are restored, because the cells read them from choice_ as they
    // fill.
    enchantMain_enchantList->dataProvider(materials);
    enchantMain_noMaterials->visible(materials.empty());
}

void EnchantBasePanel::bagChanged()
{
    // Without a selected item there is no choice to adjust.
    if (selectItemIndex_ < 0) return;
    showMaterials();
    showProgress();
}

// An item that has progressed has taken what was chosen for it.
void EnchantBasePanel::recordsChanged()
{
    showSlots();
    const auto* item = slotItem(selectItemIndex_).is<ItemInfoData>();
    // choice_.progress is what the item had when the choice began. If it is unchanged, the update
    // concerned something else and the chosen pieces stay.
    if (item && item->enhProgress != choice_.progress) updateEnchantList(*item);
}

// The count replaces the earlier one and is not added to it. The refresh redraws the numbers,
// which the cells take from choice_.
void EnchantBasePanel::choose(const ItemInfoData& material, int32_t count)
{
    choice_.choose(material, count);
    enchantMain_enchantList->refresh();
    showProgress();
}

// A finished item shows its last level, full.
void EnchantBasePanel::showProgress()
{
    const bool isFinished = choice_.isMaxLevel();
    // If 5 were the last level, a finished item would give 4 here, so the names below are those of
    // levels 4 and 5 and nothing past the end is looked up.
    const int32_t level = choice_.level() - (isFinished ? 1 : 0);
    const int32_t within = choice_.withinLevel(), threshold = getEnchantMaxProgressByEnhLev(choice_.quality, level);
    enchantMain_powerText->text(isFinished ? getLang("lang_119") : StringUtils::outOf(within, threshold));
    // 30 of 120 fills a quarter; without the cast the integer division would give 0 until the
    // level is full.
    enchantMain_powerBar->num(isFinished ? 1 : double(within) / threshold);
    // Level 0 has no name to show, so the left side stays blank.
    enchantMain_enchantPrelv->text(level > 0 ? getEnchantNameByEnchantLevel(level) : "");
    enchantMain_enchantNextlv->text(getEnchantNameByEnchantLevel(level + 1));
    enchantMain_moneyText->text(toText(choice_.cost()));
}

// Sends the secretary, the slot and the pieces by uuid, and changes nothing on screen. The pieces
// stay chosen until enchanted() or recordsChanged() begins a new choice.
void EnchantBasePanel::enchant()
{
    if (choice_.pieces.empty()) return Alert::showText(getLang("lang_118"));
    std::vector<EnchantMaterial> materials;
    for (const auto& [uuid, count] : choice_.pieces) materials.push_back({uuid, count});
    SecrCGMessage::CG_SECR_ENCHANT(secretary_[SecrConst::ID].id(), selectItemIndex_, materials);
}

void EnchantBasePanel::enchanted(const Value& item)
{
    showSlots();
    // The player may have selected another slot while waiting. Then the slots are redrawn, but the
    // choice made for the new item is left alone.
    if (item == slotItem(selectItemIndex_)) updateEnchantList(item.as<ItemInfoData>());
}
