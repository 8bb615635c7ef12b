/*
 * Shows the player's name, level, money and energy, and refreshes them whenever the player's data
 * changes. configUI() sets the pivots, wires the buttons and fills the bar once, and after that
 * the notification calls setData(). Holding the energy bar shows a tip that renews itself until
 * the finger lifts.
 */
#include "features/town/MaintopPanel.h"

#include "core/mvc/registry.h"
#include "core/net/Stamp.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/ui/panels/Screen.h"
#include "core/utils/StringUtils.h"
#include "core/utils/TimeManager.h"
#include "engine/display/Tween.h"
#include "features/login/LoginController.h"
#include "features/midas/GoldMessage.h"
#include "features/player/CommonController.h"
#include "features/player/HumanController.h"
#include "features/town/FunctionList.h"
#include "model/BuildConst.h"
#include "widgets/Gesture.h"
#include "widgets/Tips.h"

namespace {

constexpr double PULSE_SCALE = 1.2, PULSE_SECONDS = 0.15;

// It stays where it is, and scales about this x and its middle.
void pivotAt(Text& text, int32_t x)
{
    // A text at 200, 10 with a height of 31 and a pivot x of 50 gets the pivot 50, 15 and moves to
    // 250, 25, which leaves it where it was. To be run once for each text, since every further run
    // would shift it again.
    text.pivotX(x);
    text.pivotY(toInt(text.height()) >> 1);
    text.move(text.x() + text.pivotX(), text.y() + text.pivotY());
}

void showWithPulse(const Ref<Text>& text, const std::string& value)
{
    using engine::Tween;
    // setData() runs for every change of the player's data, and only the texts that really differ
    // should pulse.
    if (text->text() == value) return;
    text->text(value);
    // The copied reference keeps the text alive until the second half of the pulse has started.
    const auto shrink = [text] { Tween::run(text.get(), PULSE_SECONDS, {{"scaleX", 1}, {"scaleY", 1}}); };
    Tween::run(text.get(), PULSE_SECONDS, {{"scaleX", PULSE_SCALE}, {"scaleY", PULSE_SCALE}}, {.end = shrink});
}

std::string powerTipsText()
{
    using StringUtils::secondToString;
    const CommonController& common = Controller::common();
    const auto buys = common.phyBuys();
    // With 5 buys allowed and 3 remaining, 2 have been bought.
    const double bought = double(buys.max) - buys.remian;
    const std::string now = StringUtils::milliSecondToString(Stamp::getServerNowSec() * 1000.0);
    // With no time left to wait, the shorter text leaves out both times and the interval.
    if (common.replyAllPhyTime <= 0) return getLang("htmlText_2", {now, bought, buys.max});
    // The interval is in milliseconds and is shown in minutes: 360000 gives 6.
    const std::string interval = getLang("lang_69", {Controller::login().phyInterval() / 60000});
    return getLang("htmlText_1", {now, bought, buys.max, secondToString(common.replyOnePhyTime),
                                  secondToString(common.replyAllPhyTime), interval});
}

}  // namespace

void MaintopPanel::configUI()
{
    // Money and diamonds grow from their right edge, level and energy from their middle.
    for (const auto& text : {moneyText, diamondText}) pivotAt(*text, toInt(text->width()));
    for (const auto& text : {companyLv, powerText}) pivotAt(*text, toInt(text->width()) >> 1);
    diamondPlus->visible(Resource::settings.OPENCHARGE != 0);

    moneyPlus->onClick = [] { View::Any::midasBaseView().show(); };
    // Goes through FunctionList and not straight to the view, so that functionID is set.
    diamondPlus->onClick = [] { FunctionList::showMainMiddleFunction(BuildConst::MIDDLE_CHARGE); };
    powerPlus->onClick = GoldCGMessage::CG_PHY_VIEW;
    mainFace_faceQuality->onTap([] { View::Any::company().show(); });
    const auto hold = Gesture::on(*powerBar);
    hold->onPress = {this, &MaintopPanel::showPowerTips};
    hold->onRelease = {this, &MaintopPanel::hidePowerTips};
    Core::subscribeNotification(NotificationConst::UPDATE_HUMAN_DATA, {this, &MaintopPanel::setData});
    // The notification only tells of later changes, so the present values are filled in here.
    setData();
}

void MaintopPanel::setData()
{
    const HumanController& human = Controller::human();
    companyName->text(human.name());
    showWithPulse(companyLv, URLConst::getLevStr(human.level()));
    showWithPulse(moneyText, toText(human.gold()));
    showWithPulse(diamondText, toText(human.diamond()));
    showWithPulse(powerText, StringUtils::outOf(human.currentPhy(), human.maxPhy()));
    // Divided as doubles, since whole numbers would give 0 until the level is full.
    companyExp->num(double(human.exp()) / human.levelNeedExp());
    powerBar->num(double(human.currentPhy()) / human.maxPhy());
    if (human.icon().empty()) return;  // nobody has logged in
    mainFace_faceImage->texture(Resource::getTexture(URLConst::getHeadStr(human.icon())));
    mainFace_faceQuality->texture(Resource::getTexture(human.border()));
}

void MaintopPanel::showPowerTips()
{
    Tips::showBorderTips(*View::screen().prompt, 0, 3 * powerBar->height(), powerTipsText());
    // The tip calls itself again on the tick, so that its clock and waiting times keep running
    // while the bar is held.
    TimeManager::registerTick(TimeConst::TIME_UPDATE_MAIN_TOP_TIPS, {this, &MaintopPanel::showPowerTips});
}

void MaintopPanel::hidePowerTips()
{
    // The tick has to stop first, or it could bring the tip back.
    TimeManager::unregister(TimeConst::TIME_UPDATE_MAIN_TOP_TIPS);
    Tips::hideBorderTips();
}
