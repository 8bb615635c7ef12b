/*
 * Binds each login message to the LoginController method that takes it, along with the layout for
 * reading its records.
 */
#include "features/login/LoginMessage.h"

#include "features/login/LoginController.h"

DEFINE_MESSAGES(LoginGCMessage)
{
    hear(MessageType::GC_LOGIN_DATA, &LoginController::gc_login_data, loginLayout);
    // A single number, so no layout is passed.
    hear(MessageType::GC_LOGIN_CONSTS, &LoginController::gc_login_consts);
    hear(MessageType::GC_LOGIN_UPDATE, &LoginController::gc_login_update, functionLayout);
    hear(MessageType::GC_BUY_DATA, &LoginController::gc_buy_data, buyLayout);
    hear(MessageType::GC_LOGIN_ENCHANT, &LoginController::gc_login_enchant, enchantLayout);
}
