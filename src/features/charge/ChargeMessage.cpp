/*
 * Binds the two incoming charge messages to their controller handlers; chargeScreenLayout reads
 * the first one's fields.
 */
#include "features/charge/ChargeMessage.h"

#include "features/charge/ChargeController.h"

DEFINE_MESSAGES(ChargeGCMessage)
{
    hear(MessageType::GC_CHARGE_ENTER, &ChargeController::gc_charge_enter, chargeScreenLayout);
    hear(MessageType::GC_PRIVILEGE_LIST, &ChargeController::gc_privilege_list);
}
