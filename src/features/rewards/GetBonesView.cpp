#include "features/rewards/GetBonesView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/ui/panels/EffectManager.h"
#include "core/ui/panels/Screen.h"
#include "features/rewards/GetBonesPanel.h"
#include "features/secr/CharGetNewView.h"
#include "features/sign/SignControll.h"

DEFINE_SCREEN(getBonesView, GetBonesView)

namespace {

// It waits for its turn, is open, or closes.
bool isRevealUnderWay()
{
    return View::screen().panel->hasShow(CharGetNewView::UID) || EffectManager::instance().isMoveing(CharGetNewView::UID);
}

}  // namespace

void GetBonesView::show()
{
    if (isRevealUnderWay()) close();  // to come back after it
    PanelView::show();
}

// It looks again and again, for a reveal that is called off before it has opened announces nothing.
void GetBonesView::request()
{
    if (isRevealUnderWay())
        after(100, {this, &GetBonesView::request});
    else
        open();
}

void GetBonesView::setData(const std::vector<RewardSimpleInfoData>& rewards, int32_t flag)
{
    const int32_t doubledFrom = std::exchange(Controller::sign().signVipLevel, -1);
    const std::string vipLine = doubledFrom > 0 ? getLang("getbonusVIP", {doubledFrom}) : flag == 1 ? getLang("lang_109") : "";
    panel().setData(rewards, vipLine);
}
