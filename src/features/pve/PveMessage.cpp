#include "features/pve/PveMessage.h"

#include "features/pve/PveController.h"

DEFINE_MESSAGES(PveGCMessage)
{
    hear(MessageType::GC_STAGE_BATTLE, &PveController::gc_stage_battle, petLayout, waveLayout);
    hear(MessageType::GC_STAGE_BATTLE_WIN, &PveController::gc_stage_battle_win, charterUpdateLayout);
}
