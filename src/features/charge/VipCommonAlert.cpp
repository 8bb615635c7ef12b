/*
 * Decides whether a limited purchase is allowed, and sends it if so. buyData() relies on
 * getIsBuy(), which answers a refusal with a dialog that can lead to the privileges; where OPENVIP
 * is 0 it refuses without one.
 */
#include "features/charge/VipCommonAlert.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "features/charge/ChargeBaseView.h"
#include "features/login/LoginController.h"
#include "features/login/LoginMessage.h"
#include "features/player/HumanController.h"
#include "features/pve/PveController.h"
#include "model/CommonConst.h"

namespace {

void showVipPage(int button)
{
    if (button == 1) View::chargeBaseView().showPrivileges();
}

}  // namespace

bool VipCommonAlert::getIsBuy(int32_t type)
{
    if (Resource::settings.OPENVIP == 0) return false;
    // The arena's waiting time depends on the VIP level, from 3 upwards. Other types need a
    // remaining count above 0.
    const bool allowed = type == CommonConst::ARENA_CD ? Controller::human().vipLevel >= ARENA_CD_VIPLEVEL_LIMIT
                                                       : Controller::login().getRemainByKey(type) > 0;
    if (!allowed)
        Alert::messageBox(getLang("lookVIP"), getLang("VIPBuyTips_" + std::to_string(type)),
                          {getLang("cannel"), getLang("lookVIP")}, showVipPage);
    return allowed;
}

bool VipCommonAlert::buyData(int32_t type)
{
    if (!getIsBuy(type)) return false;
    LoginCGMessage::CG_BUY(type, Controller::pve().stageId);
    return true;
}
