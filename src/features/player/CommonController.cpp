/*
 * Takes what the server sends at any moment and passes it on to where it is kept or shown. Dialogs
 * go to the alerts, changed properties to the player or a secretary, rewards to their views.
 * Counters and notices are stored here by key, and a notification then lets open views read them
 * again. The stamina counter also starts a tick that counts two public fields down until destory
 * or the end of the countdown removes it.
 */
#include "features/player/CommonController.h"

#include "core/alert/Alert.h"
#include "core/log/Log.h"
#include "core/mvc/Core.h"
#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/net/Stamp.h"
#include "core/ui/panels/PanelView.h"
#include "core/utils/TimeManager.h"
#include "features/bag/CompoundView.h"
#include "features/login/LoginController.h"
#include "features/midas/MidasBaseView.h"
#include "features/player/CommonMessage.h"
#include "features/player/HumanController.h"
#include "features/rewards/GetBonesView.h"
#include "features/secr/CharGetNewView.h"
#include "features/secr/SecrController.h"
#include "features/town/MainView.h"
#include "model/CommonConst.h"
#include "model/CurrencyConst.h"

DEFINE_CONTROLLER(common, CommonController)

void CommonController::init() { Alert::answerDialog = CommonCGMessage::CG_DIALOG_MESSAGE; }

// The tick holds a pointer to this controller and must go together with the data it counts for.
void CommonController::destory()
{
    counters_.clear();
    notices_.clear();
    TimeManager::unregister(TimeConst::TIME_UPDATE_PHY_BUY_CNT);
    replyOnePhyTime = replyAllPhyTime = 0;
}

// A broadcast returns at once, so it neither closes an open alert nor counts as an answer to a
// request. Other types are recorded with serverSaid first. During a login back into play the alert
// is handed to whenInPlay, and the closing and refusal steps are left out.
void CommonController::gc_dialog_message(int32_t showType, const std::string& content, int32_t option, const std::string& tag)
{
    Log::debug("gc_dialog_message", showType, content, option, tag);
    if (showType == ALERT_BROADCOST) return View::mainView().broadCastView().showBoard(content);  // no answer to anything
    // Captures copies, because whenInPlay may run it after the message's own strings are gone.
    const auto show = [=] {
        switch (showType) {
        case ALERT_TEXT: return Alert::showTexts({content});
        case ALERT_DIALOG: return Alert::confirm(content);
        case ALERT_COST_CONFIRM:
        case ALERT_SHOP_SHOW: return Alert::showCostConfirm(content, option, tag);
        }
    };
    Data::serverSaid(content, showType == ALERT_DIALOG);
    if (Data::isBackLogin()) return Data::whenInPlay(show);  // until then the waiting mask stays
    Alert::close();
    Core::mayHaveRefused();
    PanelView::mayHaveRefused();
    show();
}

void CommonController::gc_property_int(Long roleUUID, const std::vector<KeyValuePairData>& properties)
{
    // A zero id stands for the player; another id names the secretary whose record changes.
    if (roleUUID.isZero())
        Controller::human().updateHumanData(properties);
    else
        Controller::secr().updateSecrData(roleUUID, properties);
}

void CommonController::gc_property_str(Long roleUUID, const std::vector<KeyValuePairStrData>& properties)
{
    if (roleUUID.isZero())
        Controller::human().updateHumanData(properties);
    else
        Controller::secr().updateSecrData(roleUUID, properties);
}

void CommonController::gc_ping(int32_t time) { Stamp::updateTimeDelta(time); }

void CommonController::updateRefMessage(int32_t key, int32_t remian, int32_t max, Long time)
{
    // Stored before the switch and the notification, so that a listener calling getRefMessage
    // finds the new numbers.
    counters_[key] = {remian, max, time};
    switch (key) {
    case CommonConst::PHY_BUY_CNT: countPhyDown(time); break;
    case CommonConst::CHARGE_UPDATE: notify(NotificationConst::UPDATE_CHARGE, remian, max, time.toNumber()); break;
    case CommonConst::ITEM_COMBINE_RESULT:
        if (remian == 1) View::compoundView().crafted();
        break;
    case CommonConst::GOLD_BUY_RESULT: View::midasBaseView().show(); break;
    case CommonConst::VIP_LEVEL_UPDATE: Controller::human().vipLevel = remian; break;
    }
    notify(NotificationConst::UPDATE_REF_MESSAGE, key);
}

void CommonController::countPhyDown(Long nextPoint)
{
    const HumanController& human = Controller::human();
    replyOnePhyTime = Stamp::secondsUntil(nextPoint.toNumber());
    // The interval is in milliseconds: with 100 of 120 points and 360000 ms, 20 * 360000 / 1000
    // gives 7200 seconds. At full stamina the result is 0 and no tick is registered.
    replyAllPhyTime = (double(human.maxPhy()) - human.currentPhy()) * Controller::login().phyInterval() / 1000;
    if (replyAllPhyTime > 0) TimeManager::registerTick(TimeConst::TIME_UPDATE_PHY_BUY_CNT, {this, &CommonController::tickPhy});
}

// Both fields hold seconds and lose one per tick. The shorter countdown starts again from a whole
// interval once it is below zero.
void CommonController::tickPhy()
{
    if (replyAllPhyTime < 0)
        TimeManager::unregister(TimeConst::TIME_UPDATE_PHY_BUY_CNT);
    else if (replyOnePhyTime < 0)
        replyOnePhyTime = Controller::login().phyInterval() / 1000.0;
    --replyOnePhyTime;
    --replyAllPhyTime;
}

const CommonController::RefMessage* CommonController::getRefMessage(int32_t key) const
{
    // The pointer leads into the map: it survives new keys and sees later updates of its own key,
    // but not destory.
    auto found = counters_.find(key);
    return found == counters_.end() ? nullptr : &found->second;
}

CommonController::RefMessage CommonController::phyBuys() const
{
    const RefMessage* told = getRefMessage(CommonConst::PHY_BUY_CNT);
    return told ? *told : RefMessage();
}

void CommonController::gc_reward_message(const std::vector<RewardSimpleInfoData>& rewards, int32_t flag)
{
    std::vector<RewardSimpleInfoData> others;
    for (const RewardSimpleInfoData& reward : rewards) {
        if (reward.type != CurrencyConst::SECRETARY) {
            others.push_back(reward);
            continue;
        }
        const Value secretary = Controller::secr().getSecrInfoDataByTempId(reward.val);
        // A secretary whose template is not in the store gets no view and is not listed among the
        // other rewards either.
        if (secretary.isNone()) continue;
        View::charGetNewView().show();
        View::charGetNewView().setData(secretary);
    }
    Log::debug("gc_reward_message", int32_t(rewards.size()), others.size() < rewards.size());
    View::getBonesView().show();
    View::getBonesView().setData(others, flag);
}

void CommonController::gc_notice_list(const std::vector<LoginCommonInfoData>& notices)
{
    // Merges: a key that the list lacks keeps its state, and of duplicates the last counts.
    for (const LoginCommonInfoData& notice : notices) notices_[notice.key] = notice.value;
    notify(NotificationConst::NOTIFY_NEW_EVENT_SERVER, notices);
}

int32_t CommonController::getNoticeState(int32_t key) const
{
    auto found = notices_.find(key);
    return found == notices_.end() ? 0 : found->second;
}

void CommonController::setNoticeState(int32_t key, int32_t value)
{
    notices_[key] = value;
    if (value == 0) CommonCGMessage::CG_NOTICE_CANCEL(key);
}
