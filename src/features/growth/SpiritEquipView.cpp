/*
 * Shows one item with a button for its next step, which the slot's state decides. The view keeps
 * the picked slot together with the secretary it was picked for, and resetData() draws the panel
 * from it again after bag news, a saved record, a refusal or a return from the recipe. comeBack()
 * and slotChanged() do nothing once another secretary is selected. The panel works on its own copy
 * of the slot, so a change reaches it only through its setData().
 */
#include "features/growth/SpiritEquipView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/ui/UIConst.h"
#include "features/bag/CompoundView.h"
#include "features/bag/ItemController.h"
#include "features/secr/SecrController.h"
#include "layouts/growth_dialogs.h"
#include "widgets/ItemProxy.h"

DEFINE_SCREEN(spiritEquipView, SpiritEquipView)

class SpiritEquipPanel : public DialogPanel<SpiritEquipBasePanel> {
public:
    void setData(const SpiritEquipView::Slot& slot)
    {
        // Each redraw lifts the lock that takeStep() or awaitCrafted() put on the button;
        // awaitCrafted() must therefore run after this method.
        selectSpirit_btnEquip->enabled(true);
        const auto* item = slot.item.is<ItemInfoData>();
        if (!item) return;
        slot_ = slot;
        // A slot's entry may have changed since it was picked, so its own state wins. A rank item
        // keeps the state that came with it, WHERE_TO_OBTAIN.
        if (slot.origin == SpiritEquipView::FROM_SLOT) slot_.sctype = item->sctype;

        make<ItemProxy>(selectSpirit_selectIcon)->setData(slot.item, false);
        selectSpirit_selectName->text(item->name);
        selectSpirit_selectNum->text(getLang("tipsHold", {Controller::item().getItemNumByID(item->id)}));
        selectSpirit_selectDetailedText->text(item->desc);
        const Value her = Controller::secr().getSecrInfoDataBySecrId(slot.secretary);
        // Reaching the limit is enough: level 20 against a limit of 20 shows green.
        const bool isHighEnough = her[SecrConst::LEVEL].integer() >= item->unlockLevel;
        selectSpirit_levelLimit->text(getLang("levelLimit", {item->unlockLevel}));
        selectSpirit_levelLimit->color(isHighEnough ? UIConst::COLOR_GREEN : UIConst::COLOR_RED);
        selectSpirit_btnEquip->label(nextStep());
    }

    // Until the bag tells of the item that was made, a second one could be made and paid.
    void awaitCrafted()
    {
        const bool offersToMake = slot_.sctype == SecrConst::SCTYPE_3 || slot_.sctype == SecrConst::SCTYPE_4;
        if (offersToMake && Controller::item().getItemNumByID(slot_.item.as<ItemInfoData>().id) == 0)
            selectSpirit_btnEquip->enabled(false);
    }

private:
    void configUI() override
    {
        selectSpirit_btnEquip->onClick = {this, &SpiritEquipPanel::takeStep};
        btnClose->onClick = [this] {
            if (slot_.origin == SpiritEquipView::FROM_SLOT) return close();
            // A rank item was picked in that list, so closing leads back to it.
            View::Any::charStateUpitemView().show();
        };
    }

    std::string nextStep() const
    {
        switch (slot_.sctype) {
        case SecrConst::SCTYPE_0: return getLang("lang_39");
        case SecrConst::SCTYPE_1: return getLang("lang_95");
        case SecrConst::SCTYPE_3:
        case SecrConst::SCTYPE_4: return getLang("lang_21");
        default: return getLang("lang_70");
        }
    }

    void takeStep()
    {
        if (slot_.sctype == SecrConst::SCTYPE_0) return close();
        if (slot_.sctype != SecrConst::SCTYPE_1) return View::compoundView().showFor(slot_.item.as<ItemInfoData>().id);
        // Locked before the request, so that a second tap cannot send it again; refused() unlocks
        // it through resetData().
        selectSpirit_btnEquip->enabled(false);
        Controller::secr().equipItem(slot_.secretary, slot_.index);
    }

    SpiritEquipView::Slot slot_;
};

void SpiritEquipView::setData(const Value& item, int32_t index, int32_t sctype, Origin origin)
{
    slot_ = {Controller::secr().curSelectSecrId, item, index, sctype, origin};
    isCrafted_ = false;
    resetData();
}

// While an item is being put in, the answer closes the dialog. The news of one that was made may come before it has opened.
void SpiritEquipView::request()
{
    const auto follow = [this] {
        if (!Controller::secr().isEquipping()) resetData();
    };
    hear(NotificationConst::OPEN_BAG_PANEL, follow);
    hear(NotificationConst::SAVE_SECR_DATA_COMPLETE, follow);
    open();
}

bool SpiritEquipView::isOfCurrent() const { return slot_.secretary == Controller::secr().curSelectSecrId; }

void SpiritEquipView::comeBack(bool isCrafted)
{
    if (!isOfCurrent()) return;
    // Set before resetData(), which reads it to decide whether the button must wait for the bag.
    isCrafted_ = isCrafted;
    show();
    resetData();
}

void SpiritEquipView::slotChanged(int32_t index)
{
    if (isOfCurrent() && index == slot_.index) close();
}

void SpiritEquipView::resetData()
{
    // A data list puts new entries in the place of her slots' old ones.
    const Value entry = Controller::secr().getSecrInfoDataBySecrId(slot_.secretary)[SecrConst::ITEMS][slot_.index];
    // The check of the item keeps a slot that clear() has emptied empty, and an entry of None
    // leaves the last known item in view.
    if (slot_.origin == FROM_SLOT && !slot_.item.isNone() && !entry.isNone()) slot_.item = entry;
    panel().setData(slot_);
    if (isCrafted_) panel().awaitCrafted();
}
