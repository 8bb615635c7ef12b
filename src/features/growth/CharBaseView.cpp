/*
 * Decides which data reaches the panel, going by the tab that the store's charPanelType names.
 * request() ties the panel to the news that changes its pages, while the three setters withhold
 * from it whatever belongs to another tab or comes when the screen is inactive. The portrait waits
 * for settled(). closing() resets the tab, so a list that comes later is no longer passed to the
 * panel.
 */
#include "features/growth/CharBaseView.h"

#include "core/mvc/registry.h"
#include "features/growth/CharBasePanel.h"
#include "features/growth/CharEquipmentUpView.h"
#include "features/growth/SpiritEquipView.h"
#include "features/secr/SecrController.h"

DEFINE_SCREEN(charBaseView, CharBaseView)

void CharBaseView::showState()
{
    Controller::secr().charPanelType = SecrController::PANEL_STATE;
    show();
    setStateData(Controller::secr().curSelectSecrId);
}

void CharBaseView::request()
{
    using namespace NotificationConst;
    SecrController& store = Controller::secr();
    if (store.haveSecrList().empty()) return close();
    hear(SAVE_SECR_DATA_COMPLETE, {&panel(), &CharBasePanel::updateSecrData});
    hear(UPDATE_SECR_DATA_COMPLETE, {&panel(), &CharBasePanel::updateSecrData});
    hear(OPEN_BAG_PANEL, {&panel(), &CharBasePanel::bagChanged});
    hear(UPDATE_CHAR_STATE_SECR_ITEM, {this, &CharBaseView::slotChanged});
    hear(UPDATE_REF_MESSAGE, [this](Notification& note) { panel().counterChanged(note.args[0].integer()); });
    // The news carries index, skill and secretary in that order; updateSkillData takes the
    // secretary first.
    hear(NOTIFY_SKILL_GRADE,
         [this](Notification& note) { panel().updateSkillData(note.args[2].id(), note.args[0].integer(), note.args[1]); });

    // showState() has already set the tab and fills the page itself after show(), so this branch
    // is skipped for it.
    if (store.charPanelType == SecrController::PANEL_CLOSED) {  // opened by its name alone
        store.charPanelType = SecrController::PANEL_STATE;
        setStateData(store.curSelectSecrId);
    }
    open();
}

// The card is loaded only now, so that the slide stays smooth.
void CharBaseView::settled()
{
    isSettled_ = true;
    panel().updateshowCard();
}

void CharBaseView::closing()
{
    // Makes takes() refuse each tab, and lets the next opening by name fall back to the
    // attributes.
    Controller::secr().charPanelType = SecrController::PANEL_CLOSED;
    isSettled_ = false;
    panel().leave();
}

bool CharBaseView::takes(int32_t tab) const { return isActive() && Controller::secr().charPanelType == tab; }

void CharBaseView::setStateData(Long secrId)
{
    if (!takes(SecrController::PANEL_STATE)) return;
    std::vector<Value> ids;
    for (const Value& secretary : Controller::secr().haveSecrList()) ids.push_back(secretary[SecrConst::ID]);
    panel().setStateData(secrId, Value::list(std::move(ids)));
    // During the slide the card is left to settled(); after it, a new secretary's card is loaded
    // at once.
    if (isSettled_) panel().updateshowCard();
}

void CharBaseView::setEquipData(Long secrId, const std::vector<SecrItemInfoData>& equipList, int32_t index)
{
    if (takes(SecrController::PANEL_EQUIP)) panel().setEquipData(secrId, equipList, index);
    // Told whichever tab is shown, since the dialog compares secretary and piece itself.
    View::charEquipmentUpView().updateData(secrId, equipList);
}

void CharBaseView::setSkillData(Long secrId, const std::vector<SecrSkillInfoData>& skillList)
{
    if (takes(SecrController::PANEL_SKILL)) panel().setSkillData(secrId, skillList);
}

// The attributes come with the secretaries' records.
void CharBaseView::refresh()
{
    if (!takes(SecrController::PANEL_STATE)) panel().requestList();
}

void CharBaseView::slotChanged(const Notification& note)
{
    panel().updateSecrData();
    View::spiritEquipView().slotChanged(note.args[0].integer());
}
