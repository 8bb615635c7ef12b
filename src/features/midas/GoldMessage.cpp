/*
 * Routes the server's gold and stamina offers to GoldController's two handlers.
 */
#include "features/midas/GoldMessage.h"

#include "features/midas/GoldController.h"

DEFINE_MESSAGES(GoldGCMessage)
{
    hear(MessageType::GC_GOLD_VIEW, &GoldController::gc_gold_view);
    hear(MessageType::GC_PHY_VIEW, &GoldController::gc_phy_view);
}
