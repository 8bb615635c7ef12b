/*
 * Ties the campaign's server messages to the PveController methods that take them, with the
 * layouts that read their records. Where a message has two lists, as a battle has pets and waves,
 * the layouts stand in the order of the method's arguments.
 */
#include "features/pve/PveMessage.h"

#include "features/pve/PveController.h"

DEFINE_MESSAGES(PveGCMessage)
{
    hear(MessageType::GC_CHAPTER, &PveController::gc_chapter, chapterLayout);
    hear(MessageType::GC_STAGE, &PveController::gc_stage, stageDetailLayout);
    hear(MessageType::GC_STAGE_SECR, &PveController::gc_stage_secr, partySecretaryLayout);
    hear(MessageType::GC_STAGE_BATTLE, &PveController::gc_stage_battle, petLayout, waveLayout);
    hear(MessageType::GC_STAGE_BATTLE_WIN, &PveController::gc_stage_battle_win, charterUpdateLayout);
    hear(MessageType::GC_STAGE_SWEEP_VIEW, &PveController::gc_stage_sweep_view, sweepOfferLayout);
    hear(MessageType::GC_STAGE_SWEEP, &PveController::gc_stage_sweep, sweepLayout);
}
