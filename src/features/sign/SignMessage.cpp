/*
 * Binds the two sign-in answers to the controller, with layouts in parameter order.
 */
#include "features/sign/SignMessage.h"

#include "features/sign/SignControll.h"

DEFINE_MESSAGES(SignGCMessage)
{
    hear(MessageType::GC_SIGN_DATA, &SignControll::gc_sign_data, signMonthLayout, signRewardLayout, itemLayout);
    hear(MessageType::GC_SIGN, &SignControll::gc_sign);
}
