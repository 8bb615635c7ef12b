/*
 * Shows the remaining elite clears and offers more when none are left. The buy button opens the
 * purchase dialog, and the server's counter message leads back here through counterChanged.
 */
#include "features/pve/EliteClears.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "features/charge/VipCommonAlert.h"
#include "features/pve/PveController.h"
#include "model/CommonConst.h"

EliteClears::EliteClears(Ref<Text> count, const char* textKey, Ref<Button> buy)
    : count_(std::move(count)), textKey_(textKey), buy_(std::move(buy))
{
    buy_->onClick = [] {
        Log::debug("购买精英关卡次数");
        VipCommonAlert::buyData(CommonConst::PVE_ELITE_CNT_BUY_RESULT);
    };
}

void EliteClears::updateRemain(int32_t remainCnt)
{
    const bool isElite = Controller::pve().isEliteStage;
    count_->text(isElite ? getLang(textKey_, {remainCnt}) : "");
    // Needs all three: an elite stage, nothing left and purchases switched on in the settings.
    buy_->visible(isElite && remainCnt <= 0 && Resource::settings.OPENVIP == 1);
}

void EliteClears::counterChanged(const Notification& note)
{
    // The first argument is the counter's key; other counters are ignored.
    if (note.args[0].integer() == CommonConst::PVE_ELITE_CNT_BUY_RESULT) updateRemain(Controller::pve().maxCnt);
}
