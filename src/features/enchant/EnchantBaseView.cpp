/*
 * Passes the notifications that concern the workshop on to its panel: a picked secretary, a new
 * count for a material, an enchanted item, and changes of the bag or the records.
 */
#include "features/enchant/EnchantBaseView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(enchantBaseView, EnchantBaseView)

void EnchantBaseView::opened()
{
    using namespace NotificationConst;
    hear(NOTIFY_UPDATE_ENCHANT_BASE_PANEL, [this](const Notification& note) { panel().updateHeadItem(note.args[0]); });
    // args[0] is not read here.
    hear(NOTIFY_UPDATE_ENCHANT_PROGRESS,
         [this](const Notification& note) { panel().choose(note.args[1].as<ItemInfoData>(), note.args[2].integer()); });
    hear(NOTIFY_UPDATE_ENCHANT_PANEL, [this](const Notification& note) { panel().enchanted(note.args[0]); });
    hear(OPEN_BAG_PANEL, {&panel(), &EnchantBasePanel::bagChanged});
    hear(SAVE_SECR_DATA_COMPLETE, {&panel(), &EnchantBasePanel::recordsChanged});
    panel().updateHeadItem({});
}
