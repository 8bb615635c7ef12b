/*
 * Ties each of the server's activity answers to the controller's method for it, with a layout
 * where the answer carries structures rather than plain numbers.
 */
#include "features/activity/ActivityMessage.h"

#include "features/activity/ActivityController.h"

DEFINE_MESSAGES(ActivityGCMessage)
{
    hear(MessageType::GC_ACTIVITY_LIST, &ActivityController::gc_activity_list, activityIconLayout);
    hear(MessageType::GC_ACTIVITY_ENTER, &ActivityController::gc_activity_enter, activityLayout);
    hear(MessageType::GC_ACTIVITY_REWARD, &ActivityController::gc_activity_reward);
}
