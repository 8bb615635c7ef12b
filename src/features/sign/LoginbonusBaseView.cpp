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

void LoginbonusBasePanel::setData(std::string desc, int32_t month, int32_t cnt, const std::vector<SignData>& entries)
{
    desc_ = std::move(desc);
    loginbonusMain_mainTitle->text(getLang("lang_31", {month}));
    loginbonusMain_mainNum->text(getLang("lang_32", {cnt}));
    loginbonusMain_mainList->dataProvider(entries);

    // The last days of a month lie below the list's edge.
    const double share = entries.empty() ? 0 : double(cnt) / double(entries.size());
    loginbonusMain_mainList->updateListPositionByPosition(share < 0.5 ? 0 : loginbonusMain_mainList->height());
}

void LoginbonusBasePanel::upData(int32_t index, const Value& entry)
{
    loginbonusMain_mainNum->text(getLang("lang_32", {index}));
    loginbonusMain_mainList->updateDataByIndex(index - 1, entry);
}

void LoginbonusBaseView::request()
{
    hear(NotificationConst::NOTIFY_OPEN_SIGN_PANEL, {this, &LoginbonusBaseView::onShowSignPanel});
    hear(NotificationConst::NOTIFY_UPDATE_SIGN_PANEL, {this, &LoginbonusBaseView::onUpdateSignPanel});
    SignCGMessage::CG_SIGN_DATA();
}

void LoginbonusBaseView::onShowSignPanel(const Notification& note)
{
    panel().setData(note.args[0].text(), note.args[1].integer(), note.args[2].integer(),
                    note.args[3].as<std::vector<SignData>>());
    open();
}

void LoginbonusBaseView::onUpdateSignPanel(const Notification& note) { panel().upData(note.args[0].integer(), note.args[1]); }
