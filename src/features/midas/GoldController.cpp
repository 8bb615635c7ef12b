/*
 * Turns the server's gold offer into a notification for the screen, and its stamina offer into a
 * question whose confirmation sends the purchase.
 */
#include "features/midas/GoldController.h"

#include "core/alert/question.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/midas/GoldMessage.h"
#include "features/player/CommonController.h"

DEFINE_CONTROLLER(gold, GoldController)

void GoldController::gc_gold_view(int32_t cur, int32_t max, int32_t diamond, int32_t gold)
{
    notify(NotificationConst::NOTIFY_OPEN_MIDAS_PANEL, GoldOffer{cur, max, diamond, gold});
}

void GoldController::gc_phy_view(int32_t diamond, int32_t phy)
{
    const auto today = Controller::common().phyBuys();
    // With a max of 5 and a remian of 2, the question gets 3 and then 2.
    const std::string question = getLang("lang_63", {diamond, phy, double(today.max) - today.remian, today.remian});
    Alert::ask(question, GoldCGMessage::CG_PHY_EXEC);
}
