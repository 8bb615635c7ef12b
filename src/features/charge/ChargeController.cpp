/*
 * Passes the server's answers on: the screen data as a notification, the privilege text directly
 * to the view that asked.
 */
#include "features/charge/ChargeController.h"

#include "core/mvc/registry.h"
#include "features/charge/ChargeBaseView.h"

DEFINE_CONTROLLER(charge, ChargeController)

void ChargeController::gc_charge_enter(const ChargeScreenData& screen)
{
    notify(NotificationConst::NOTIFY_OPEN_CHARGE_PANEL, screen);
}

void ChargeController::gc_privilege_list(const std::string& desc) { View::chargeBaseView().updateVipInfo(desc); }
