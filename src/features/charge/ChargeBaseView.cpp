/*
 * Opens the purchase screen when its data arrives, and supplies the pager with privilege texts.
 * Each turn of the pager calls fetchPrivileges(), which takes the text from privileges_ or asks
 * the server. The answer comes to updateVipInfo(), which assigns it to askedLevel_, the one
 * question under way.
 */
#include "features/charge/ChargeBaseView.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "features/charge/ChargeBasePanel.h"
#include "features/charge/ChargeMessage.h"

DEFINE_SCREEN(chargeBaseView, ChargeBaseView)

Ref<BasePanel> ChargeBaseView::makePanel()
{
    auto made = make<ChargeBasePanel>();
    made->pager->onTurn = {this, &ChargeBaseView::fetchPrivileges};
    return made;
}

void ChargeBaseView::show()
{
    if (Resource::settings.OPENCHARGE == 0) return Alert::showText(getLang("lang_120"));
    PanelView::show();
}

void ChargeBaseView::showPrivileges()
{
    // Set before the request goes out, as onShowPanel() reads it when the answer comes.
    isChangeVipProxy = true;
    show();
}

void ChargeBaseView::request()
{
    hear(NotificationConst::NOTIFY_OPEN_CHARGE_PANEL, {this, &ChargeBaseView::onShowPanel});
    hear(NotificationConst::UPDATE_CHARGE, {this, &ChargeBaseView::onUpdateVipLevHandler});
    ChargeCGMessage::CG_CHARGE_ENTER();
}

void ChargeBaseView::onShowPanel(const Notification& note)
{
    const bool opens = !panel().isWanted();
    // On a panel that is already wanted only the data is renewed; its page and the question under
    // way stay as they are.
    if (opens) clear();  // what was asked for before has had its answer, or gets none
    panel().setData(note.args[0].as<ChargeScreenData>());
    if (opens) panel().showPage(!isChangeVipProxy);
    if (!panel().isShowChargeList()) panel().turnToNextLevel();
    open();
}

void ChargeBaseView::onUpdateVipLevHandler(const Notification& note)
{
    panel().updateData(note.args[0].integer(), note.args[1].integer(), note.args[2].integer());
}

void ChargeBaseView::closing() { isChangeVipProxy = false; }

void ChargeBaseView::fetchPrivileges()
{
    ChargeVipProxy& pager = *panel().pager;
    if (const std::string& known = privileges_[pager.level()]; !known.empty()) return pager.updateVipInfo(known);
    // A level turned to meanwhile needs no queue. If 3 was asked for and the pager is now at 5,
    // the answer is filed under 3, and updateVipInfo() calls here again to ask for 5.
    if (askedLevel_ && !mayBeRefused_) return;
    askedLevel_ = pager.level();
    Core::subscribeNotification(NotificationConst::LOGIN_COMPELETE, {this, &ChargeBaseView::clear});  // else it gets no answer
    ChargeCGMessage::CG_PRIVILEGE_LIST(pager.level());
}

void ChargeBaseView::updateVipInfo(const std::string& desc)
{
    const std::optional<int32_t> level = askedLevel_;
    if (!level) return;
    if (!mayBeRefused_) {
        privileges_[*level] = desc;
        askedLevel_.reset();
    }
    // The text has been kept by now, so an answer that comes after closing still spares a later
    // request.
    if (!isActive()) return;
    if (*level == panel().pager->level())
        panel().pager->updateVipInfo(desc);
    else
        fetchPrivileges();
}
