/*
 * Binds the two lucky draw messages to BonusController, each with the layout for its contents.
 */
#include "features/luckydraw/BonusMessage.h"

#include "features/luckydraw/BonusController.h"

DEFINE_MESSAGES(BonusGCMessage)
{
    hear(MessageType::GC_BONUS_DATA_LIST, &BonusController::gc_bonus_data_list, poolLayout);
    hear(MessageType::GC_BONUS_BUY_LIST, &BonusController::gc_bonus_buy_list, drawResultLayout);
}
