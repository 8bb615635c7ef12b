/*
 * Wires three small buttons to FunctionList by their index and lights their dots from the server's
 * notices. A notice about tasks has no dot here and is passed on to the bottom bar.
 */
#include "features/town/MainMiddlePanel.h"

#include "core/mvc/Core.h"
#include "core/res/Resource.h"
#include "features/town/FunctionList.h"
#include "model/NewEventConst.h"
#include "model/login.h"
#include "widgets/parts.h"

void MainMiddlePanel::configUI()
{
    // Each handler keeps its own copy of the index, so the buttons send 0, 1 and 2.
    for (int32_t index = 0; const auto& button : {btnSmall0, btnSmall1, btnSmall2})
        button->onClick = [index = index++] { FunctionList::showMainMiddleFunction(index); };
    if (Resource::settings.OPENCHARGE == 0) leaveOutCharge();
    hideDots();
    Core::subscribeNotification(NotificationConst::NOTIFY_NEW_EVENT_SERVER, {this, &MainMiddlePanel::updateDots});
}

void MainMiddlePanel::leaveOutCharge()
{
    // The third button moves into the gap but still sends 2, so FunctionList needs no special
    // case.
    btnSmall1->visible(false);
    btnSmall1Text->visible(false);
    btnSmall2->x(btnSmall1->x());
    btnSmall2Text->x(btnSmall1Text->x());
    btnSmall2Dot->x(btnSmall1Dot->x());
}

void MainMiddlePanel::hideDots() { setVisible(false, btnSmall0Dot, btnSmall1Dot, btnSmall2Dot); }

// A list that does not name a dot of this bar puts it out.
void MainMiddlePanel::updateDots(const Notification& note)
{
    hideDots();
    for (const auto& [key, value] : note.args[0].as<std::vector<LoginCommonInfoData>>()) {
        switch (key) {
        case NewEventConst::SIGN: btnSmall0Dot->visible(value == 1); break;
        case NewEventConst::ACTIVITY: btnSmall2Dot->visible(value == 1); break;
        case NewEventConst::TODO:
            // Sent as key and value, the two arguments that MainbottomPanel::updateDot() reads.
            notify(NotificationConst::NOTIFY_NEW_EVENT_CLIENT, NewEventConst::DAILY_TASK_COMPLETE, value);
            break;
        }
    }
}
