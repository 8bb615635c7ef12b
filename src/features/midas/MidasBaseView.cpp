/*
 * Shows the current gold offer and sends the exchange, or leads to the VIP privileges when the
 * offer is exhausted. isBtnSure_, set by setData(), decides what the button says and does.
 */
#include "features/midas/MidasBaseView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "engine/display/Stage.h"
#include "features/charge/ChargeBaseView.h"
#include "features/midas/GoldMessage.h"
#include "widgets/parts.h"

DEFINE_SCREEN(midasBaseView, MidasBaseView)

void MidasBasePanel::configUI() { baseMain_btnSure->onClick = {this, &MidasBasePanel::confirm}; }

void MidasBasePanel::setData(const GoldOffer& offer)
{
    // Compares the old meaning of the button with the new one, so it must precede the assignment.
    // When they differ, a touch already on the button is cancelled, so that it does not trigger
    // the other action.
    if (isBtnSure_ == offer.isExhausted()) engine::Stage::instance().cancelTouchOn(baseMain_btnSure.get());
    isBtnSure_ = !offer.isExhausted();
    baseMain_mainTimes->text(getLang("midasTimes", {offer.cur, offer.max}));
    baseMain_diamondNum->text(std::to_string(offer.diamond));
    baseMain_goldNum->text(std::to_string(offer.gold));
    setVisible(isBtnSure_, baseMain_diamondIcon, baseMain_mainArrow, baseMain_goldIcon, baseMain_diamondNum, baseMain_goldNum);
    baseMain_midasTips->visible(!isBtnSure_);
    baseMain_btnSure->label(getLang(isBtnSure_ ? "use" : "lookVIP"));
}

void MidasBasePanel::confirm()
{
    if (isBtnSure_) return GoldCGMessage::CG_GOLD_EXEC(-1);
    View::chargeBaseView().showPrivileges();
}

void MidasBaseView::show()
{
    if (isActive()) return GoldCGMessage::CG_GOLD_VIEW();
    PanelView::show();
}

void MidasBaseView::request() { ask(GoldCGMessage::CG_GOLD_VIEW, NotificationConst::NOTIFY_OPEN_MIDAS_PANEL); }
