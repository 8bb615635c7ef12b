/*
 * Binds the arena's server messages to the handlers of ArenaController; a layout is passed where
 * the payload holds records to be read field by field.
 */
#include "features/arena/ArenaMessage.h"

#include "features/arena/ArenaController.h"

DEFINE_MESSAGES(ArenaGCMessage)
{
    hear(MessageType::GC_ARENA_DATA_LIST, &ArenaController::gc_arena_data_list, opponentLayout);
    hear(MessageType::GC_ARENA_REPORT_LIST, &ArenaController::gc_arena_report_list, arenaRecordLayout);
    hear(MessageType::GC_ARENA_REPORT, &ArenaController::gc_arena_report);
    hear(MessageType::GC_ARENA_RULE, &ArenaController::gc_arena_rule, ruleRewardLayout);
}
