/*
 * Ties each server message to the CommonController method that handles it. The method's parameters
 * receive the message's fields, and messages that carry a list of records also name the layout of
 * one record.
 */
#include "features/player/CommonMessage.h"

#include "features/player/CommonController.h"

DEFINE_MESSAGES(CommonGCMessage)
{
    hear(MessageType::GC_DIALOG_MESSAGE, &CommonController::gc_dialog_message);
    hear(MessageType::GC_PROPERTY_INT, &CommonController::gc_property_int, keyValueLayout);
    hear(MessageType::GC_PROPERTY_STR, &CommonController::gc_property_str, keyValueLayout);
    hear(MessageType::GC_REF_MESSAGE, &CommonController::gc_ref_message);
    hear(MessageType::GC_REWARD_MESSAGE, &CommonController::gc_reward_message, rewardLayout);
    hear(MessageType::GC_PING, &CommonController::gc_ping);
    hear(MessageType::GC_NOTICE_LIST, &CommonController::gc_notice_list, noticeLayout);
}
