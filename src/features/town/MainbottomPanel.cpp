/*
 * Connects six buttons to FunctionList by index and switches three dots on client notifications.
 * Other code can reach a button by its index or by its name, through the methods or through the
 * named parts.
 */
#include "features/town/MainbottomPanel.h"

#include "core/mvc/Core.h"
#include "features/town/FunctionList.h"
#include "model/NewEventConst.h"
#include "widgets/parts.h"

void MainbottomPanel::configUI()
{
    // The position in this list is the number that a click sends, so reordering it changes what
    // the buttons open.
    buttons_ = {btnHome, btnChar, btnBag, btnCompose, btnEveryday, btnMission};
    for (int32_t index = 0; const auto& button : buttons_)
        button->onClick = [index = index++] { FunctionList::showMainBottomFunction(index); };
    part("getBtnByIndex", [this](const Value& index) { return getBtnByIndex(index.integer()); });
    part("getBtn", [this](const Value& id) { return getBtn(id.text()); });
    setVisible(false, charDot, everydayDot, missionDot);
    Core::subscribeNotification(NotificationConst::NOTIFY_NEW_EVENT_CLIENT, {this, &MainbottomPanel::updateDot});
}

Ref<ImageButton> MainbottomPanel::getBtnByIndex(int32_t index) const
{
    // With six buttons, 0 to 5 find one, while -1 and 6 give an empty reference.
    return index >= 0 && size_t(index) < buttons_.size() ? buttons_[size_t(index)] : nullptr;
}

void MainbottomPanel::updateDot(const Notification& note)
{
    // Only 1 lights a dot, and other values put it out.
    const bool on = note.args[1].integer() == 1;
    switch (note.args[0].integer()) {
    case NewEventConst::TASK_COMPLETE: return missionDot->visible(on);
    case NewEventConst::ITEM_EQUIP: return charDot->visible(on);
    case NewEventConst::DAILY_TASK_COMPLETE: return everydayDot->visible(on);
    }
}
