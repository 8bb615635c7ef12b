/*
 * Shows the month's sign-ins and keeps them current. The screen asks for the month and opens on
 * the answer; setData fills the panel, and scrollToDue runs once it is open. After a claim, upData
 * changes the count and one cell, without filling the list anew.
 */
#include "features/sign/LoginbonusBaseView.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/sign/BcLoginCell.h"
#include "features/sign/SignMessage.h"

DEFINE_SCREEN(loginbonusBaseView, LoginbonusBaseView)

void LoginbonusBasePanel::configUI()
{
    panelEffectType = PanelEffect::zoom;
    isClosePanelByClickMask = true;
    loginbonusMain_mainList->setCellRender<BcLoginCell>();
    loginbonusMain_btnInfo->onClick = [this] { Alert::messageBox(getLang("lang_33"), desc_); };
}

void LoginbonusBasePanel::setData(const SignMonth& month)
{
    desc_ = month.desc;
    loginbonusMain_mainTitle->text(getLang("lang_31", {month.month}));
    loginbonusMain_mainNum->text(getLang("lang_32", {month.cnt}));
    loginbonusMain_mainList->dataProvider(month.entries);
    // Late from half of the month on: of 31 entries, 15 signed give 30 and are not late, 16 give
    // 32 and are. The 64-bit product cannot overflow.
    isLate_ = 2 * int64_t(month.cnt) >= std::ssize(month.entries);
}

// The last days of a month lie below the list's edge.
void LoginbonusBasePanel::scrollToDue()
{
    if (isLate_) loginbonusMain_mainList->updateListPositionByPosition(loginbonusMain_mainList->height());
}

void LoginbonusBasePanel::upData(int32_t index, const Value& entry)
{
    // Days are signed in order, so the number of the entry just signed is also the count of days
    // signed.
    loginbonusMain_mainNum->text(getLang("lang_32", {index}));
    // The message counts from 1, the list from 0.
    loginbonusMain_mainList->updateDataByIndex(index - 1, entry);
}

void LoginbonusBaseView::request()
{
    hear(NotificationConst::NOTIFY_UPDATE_SIGN_PANEL, {this, &LoginbonusBaseView::onUpdateSignPanel});
    ask(SignCGMessage::CG_SIGN_DATA, NotificationConst::NOTIFY_OPEN_SIGN_PANEL);
}

void LoginbonusBaseView::onUpdateSignPanel(const Notification& note) { panel().upData(note.args[0].integer(), note.args[1]); }
