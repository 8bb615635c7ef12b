/*
 * Shows heads from a Look and plays gained experience on a bar. show() is where each filling ends;
 * it keeps the record and the Look for the later tip and tap. A battle head swaps places with its
 * placeholder, so that one of the two is visible. In SecretaryHead, glideOn() fills the bar, the
 * end of that glide calls levelGained(), and this calls glideOn() again until no level is left.
 */
#include "widgets/heads.h"

#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "features/secr/SecrController.h"
#include "model/stageBattle.h"
#include "widgets/Gesture.h"
#include "widgets/Tips.h"
#include "widgets/pictures.h"

SecretaryHeadProxy::SecretaryHeadProxy(Ref<Group> group) : SecrHeadBaseProxy(std::move(group)) {}

SecretaryHeadProxy::~SecretaryHeadProxy()
{
    if (gesture_) gesture_->enabled(false);
}

void SecretaryHeadProxy::bind()
{
    SecrHeadBaseProxy::bind();
    part(faceHPbar, "faceHPbar", "HPbar");
    part(faceEnergybar, "faceEnergybar", "energybar");
}

void SecretaryHeadProxy::show(Value record, Look look, bool isBoss)
{
    data_ = std::move(record);
    look_ = std::move(look);
    isBoss_ = isBoss;
    // A look without a base, such as a company's, leaves the base picture that was there before.
    if (!look_.base.empty()) showPicture(faceBase, look_.base);
    showPicture(faceImage, look_.portrait);
    showPicture(faceQuality, look_.frame);
    showPicture(faceType, look_.badge);
    setFaceStars(look_.stars);
    // A level of 0 is shown as 0; only a missing one clears the text.
    if (faceLv) faceLv->text(look_.level ? std::to_string(*look_.level) : "");
}

void SecretaryHeadProxy::setFaceStars(const std::string& texture)
{
    if (!faceStars) return;
    faceStars->bg(texture);
    // Without a texture there is no size to scale below.
    if (texture.empty()) return;
    // Without a base the group's width counts. On a head 50 wide, a texture of 80 becomes 40 and
    // starts 5 from the left.
    const double left = faceBase ? faceBase->x() : 0, width = faceBase ? faceBase->width() : targetGroup->width();
    const double scale = width / 100;  // they are drawn for a head of that size
    faceStars->width(faceStars->texture()->width() * scale);
    faceStars->height(faceStars->texture()->height() * scale);
    faceStars->x(left + (width - faceStars->width()) / 2);
}

void SecretaryHeadProxy::isShowTips(bool on)
{
    isCanClickHead(on);
    showsTips_ = on;
}

// Leaves showsTips_ alone: it is read at each press, so tips once switched on return when touches
// do.
void SecretaryHeadProxy::isCanClickHead(bool on)
{
    if (!gesture_) {
        gesture_ = Gesture::on(*targetGroup);
        gesture_->onPress = {this, [this] {
                                 if (showsTips_) Tips::showCharTips(*targetGroup, look_, isBoss_);
                             }};
        gesture_->onRelease = Tips::hideHeldTips;
        gesture_->onTap = {this, [this] { callBack(*this); }};
    }
    gesture_->enabled(on);
}

void SecretaryHeadProxy::isShowFaceHPbar(bool on)
{
    if (faceHPbar) faceHPbar->visible(on);
}

void SecretaryHeadProxy::isShowFaceEnergybar(bool on)
{
    if (faceEnergybar) faceEnergybar->visible(on);
}

void SecretaryHeadProxy::setFaceHPbarNum(int32_t current, int32_t max)
{
    // Divided as a double, so 1 of 4 gives 0.25 and not 0; max has to be above 0.
    if (faceHPbar) faceHPbar->num(double(current) / max);
}

void SecretaryHeadProxy::setFaceEnergybarNum(int32_t current, int32_t max)
{
    if (faceEnergybar) faceEnergybar->num(double(current) / max);
}

void SecretaryBattleHeadProxy::init()
{
    SecretaryHeadProxy::init();
    if (!placeholder_) {
        placeholder_ = make<Group>();
        placeholder_->styleName("no_char_stageparty");
        make<NoCharStagepartyBaseProxy>(placeholder_)->noCharTips->visible(false);  // nobody can be put here
        placeholder_->move(targetGroup->x(), targetGroup->y());
        placeholder_->scale(targetGroup->width() / placeholder_->width());
        // A sibling of the head and not its child, since isEmptyPos() hides the head's whole
        // group.
        targetGroup->parent()->add(placeholder_);
    }
    // Needs the placeholder, so it comes after the block that makes one.
    isEmptyPos(true);
}

void SecretaryBattleHeadProxy::isEmptyPos(bool empty)
{
    placeholder_->visible(empty);
    targetGroup->visible(!empty);
}

void EmptySecretaryHeadProxy::init()
{
    NoCharStagepartyBaseProxy::init();
    targetGroup->onTap({this, [this] { callBack(*this); }});
}

void SecretaryHead::init()
{
    SecretaryHeadProxy::init();
    part(exp_bar, "exp_bar", "exp_bar");
    isCanClickHead(true);
}

void SecretaryHead::setData(const Value& secretary)
{
    // A record without an icon, as for an unknown secretary, changes nothing on the head.
    if (secretary[SecrConst::ICON].isNone()) return;
    SecretaryHeadProxy::setData(secretary);
    if (exp_bar) jumpTo(secretary[SecrConst::EXP].number() / secretary[SecrConst::LEVEL_NEED_EXP].number());
}

void SecretaryHead::setLevelData(const PveCharterUpdateInfoData& update)
{
    const Value secretary = Controller::secr().getSecrInfoDataBySecrId(update.id);
    setData(secretary);
    if (secretary.isNone() || !exp_bar) return;
    const double needed = secretary[SecrConst::LEVEL_NEED_EXP].number();
    // With preExp 50, exp 20, 100 needed and two levels gained, the bar runs from 0.5 to 1, from
    // 0.1 to 1, then from 0.1 to 0.2.
    levelsLeft_ = update.petLevelReward;
    endFraction_ = update.exp / needed;
    jumpTo(update.preExp / needed);
    glideOn();
}

void SecretaryHead::jumpTo(double fraction)
{
    // Taken off first, so that the jump is not counted as a gained level.
    exp_bar->tweenCompleteCallback = nullptr;
    // With the effect off, validate() puts the bar at the fraction at once; it is switched on
    // again for the next glide.
    exp_bar->isEffect = false;
    exp_bar->num(fraction);
    exp_bar->invalidate(Stale::data);  // it may be gliding there
    exp_bar->validate();
    exp_bar->isEffect = true;
}

void SecretaryHead::glideOn()
{
    // The last stretch. jumpTo() has cleared the callback before, so the chain ends here.
    if (levelsLeft_ <= 0) return exp_bar->num(endFraction_);
    exp_bar->tweenCompleteCallback = {this, &SecretaryHead::levelGained};
    exp_bar->num(1);
}

void SecretaryHead::levelGained()
{
    // Counted before glideOn() looks at it, or the bar would fill once too often.
    --levelsLeft_;
    SkeletonManager::showEffect(URLConst::UI_LVUP2, targetGroup.get(), toInt(targetGroup->width() / 2),
                                toInt(targetGroup->height() / 2), false);
    jumpTo(0.1);
    glideOn();
}
