/*
 * Binds the two weekly event messages from the server to the controller's methods, each with the
 * layout that decodes it.
 */
#include "features/events/RaidweekMessage.h"

#include "features/events/RaidweekController.h"

DEFINE_MESSAGES(RaidweekGCMessage)
{
    hear(MessageType::GC_RAIDWEEK_DATA_LIST, &RaidweekController::gc_raidweek_data_list, raidLayout);
    hear(MessageType::GC_RAIDWEEK_DIFFCULTY_LIST, &RaidweekController::gc_raidweek_diffculty_list, eventDifficultiesLayout);
}
