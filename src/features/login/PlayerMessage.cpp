/*
 * Binds two incoming message types to the PlayerController methods that receive their contents.
 */
#include "features/login/PlayerMessage.h"

#include "features/login/PlayerController.h"

DEFINE_MESSAGES(PlayerGCMessage)
{
    hear(MessageType::GC_GAME_TOKEN, &PlayerController::gc_game_token);
    hear(MessageType::GC_LEADER_GENERAL_TMPL_LIST, &PlayerController::gc_leader_general_tmpl_list);
}
