/*
 * Draws one building from the login's function data and opens its function on a tap. init() makes
 * the picture and the lock, while the name plate waits for the first setData(), since its place
 * depends on the picture's size. Later calls refresh the rest and keep the plate, so eventDot()
 * needs one setData() before it.
 */
#include "features/town/BuildItenRender.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/utils/TouchUtils.h"
#include "features/player/HumanController.h"
#include "features/town/FunctionList.h"

namespace {
constexpr double PLATE_OVERLAP = 20, PLATE_MARGIN = 20, ROOM_FOR_DOT = 12;
}

void BuildItenRender::init()
{
    add(picture_ = make<engine::Image>());
    add(lock_ = make<engine::Image>(Resource::getTexture(URLConst::BUILDE_LOCK)));
    lock_->name("lock");
    onTouch().add([this](const engine::TouchEvent& touch) {
        if (TouchUtils::getIsTouch(touch)) tapped();
    });
}

void BuildItenRender::setData(const LoginFunctionInfoData& function)
{
    id_ = function.id;
    openLevel_ = function.openLevel;
    name("build" + toText(id_));  // for scripts
    picture_->texture(Resource::getTexture(function.icon));
    picture_->fitTexture();
    picture_->visible(function.visable != 0);
    // A hidden building shows no lock either.
    lock_->visible(function.visable != 0 && function.right == 0);
    lock_->place((picture_->width() - lock_->width()) / 2, (picture_->height() - lock_->height()) / 2);
    if (!plate_) addPlate(URLConst::getBuildName(function.icon));
    // Only 1 shows the plate: a visable of 2 gives a picture without a name.
    plate_->targetGroup->visible(function.visable == 1);
    place(function.x, function.y);
}

void BuildItenRender::addPlate(const std::string& caption)
{
    auto group = make<Group>();
    group->styleName("buildingName");
    group->move((picture_->width() - group->width()) / 2, picture_->height() - PLATE_OVERLAP);
    add(group);
    plate_ = make<BuildingNameBaseProxy>(group);
    plate_->nameText->bg(caption);
    // In a group 160 wide, a caption of 101 starts at 59 >> 1 = 29. Its background then starts at
    // 9 and is 141 wide, 20 more on each side.
    captionX_ = toInt(group->width() - plate_->nameText->width()) >> 1;
    plate_->nameBg->x(captionX_ - PLATE_MARGIN);
    plate_->nameBg->width(plate_->nameText->width() + 2 * PLATE_MARGIN);
    plate_->eventDot->x(captionX_ - plate_->eventDot->width() / 2);
    plate_->eventDot->name("dot");
    eventDot(false);
}

void BuildItenRender::eventDot(bool on)
{
    plate_->eventDot->visible(on);
    // Reckoned from captionX_ and not from the present x, so that repeated calls do not push the
    // caption further.
    plate_->nameText->x(captionX_ + (on ? ROOM_FOR_DOT : 0));
}

// The level decides, not the lock.
void BuildItenRender::tapped()
{
    // A company at exactly openLevel_ gets in.
    if (openLevel_ > Controller::human().level()) return Alert::showText(getLang("lang_94", {openLevel_}));
    FunctionList::showFunction(id_);
}
