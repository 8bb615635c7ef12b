/*
 * Drives one portrait slot from two flags, isReady_ and isGrey_, which decide both whether a tap
 * counts and whether the glow is shown. init must run first, as it builds the face and the
 * placeholder and leaves the slot empty; initData then fills or empties it as often as needed.
 */
#include "features/battle/BattleHead.h"

#include "core/res/URLConst.h"
#include "core/utils/FilterUtils.h"
#include "features/fight/FighterData.h"
#include "widgets/heads.h"
#include "widgets/parts.h"

BattleHead::BattleHead(Ref<Group> group) : BattleCharBaseProxy(std::move(group)) {}
BattleHead::~BattleHead() = default;

void BattleHead::init()
{
    BattleCharBaseProxy::init();
    face_ = make<SecretaryHeadProxy>(faceGroup);
    targetGroup->onTap({this, [this] {
                            if (isReady_ && !isGrey_) superSkillCallBack();
                        }});
    // A sibling of targetGroup, not a child, so it can be seen while that group is hidden.
    targetGroup->parent()->add(placeholder_ = make<Group>());
    placeholder_->styleName("no_char_mainbattle");
    placeholder_->move(targetGroup->x(), targetGroup->y());
    initData(nullptr);
}

void BattleHead::initData(const FighterData* data)
{
    targetGroup->visible(data != nullptr);
    placeholder_->visible(!data);
    if (!data) return;
    charName->text(data->name);
    face_->setData(static_cast<const PveCharterInfoData&>(*data));
    updateBars(*data);
    // Cleared before updateHeadState, which redraws the glow, so a new fighter does not inherit
    // the last one's readiness.
    isReady_ = false;
    updateHeadState(false);
}

void BattleHead::updateBars(const FighterData& data)
{
    charHPBar->num(data.curHP / data.MAX_HP());
    charEnergyBar->num(data.curMP / data.MAX_MP());
}

void BattleHead::updateSuperSkillCDView(bool isReady)
{
    isReady_ = isReady;
    showGlow();
}

void BattleHead::updateHeadState(bool isGrey)
{
    isGrey_ = isGrey;
    ColorUtil::setBWFilter(targetGroup.get(), isGrey);
    showGlow();
}

void BattleHead::dead()
{
    isReady_ = false;
    updateHeadState(true);
}

void BattleHead::showGlow()
{
    const bool isWanted = isReady_ && !isGrey_;
    // glow_ itself tells whether the glow is shown, so repeated updates do not restart its
    // animation.
    if (isWanted == bool(glow_)) return;
    if (!isWanted) return discard(glow_);
    // Index 0 puts it behind the face.
    faceGroup->addAt(glow_ = make<SkeletonSprite>(), 0);
    glow_->name("ready");
    glow_->place(faceGroup->width() / 2, faceGroup->height() / 2);
    glow_->initRes(URLConst::UI_HEADICON, {}, true, false);
}
