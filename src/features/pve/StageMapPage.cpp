/*
 * Draws one chapter: its map, its title and a building for each stage. The page hands every
 * building its stage together with the stage that the player has reached, and from these the
 * building works out its picture and whether it can be entered. A tap is first recorded in the
 * controller and then sent, since the answer does not say what kind of stage was tapped. Buildings
 * are kept from one chapter to the next and refilled.
 */
#include "features/pve/StageMapPage.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "features/pve/PveController.h"
#include "features/pve/PveMessage.h"
#include "features/town/FunctionList.h"
#include "widgets/maps.h"

namespace {

constexpr double PLATE_DROP = 18, CUPS_LEFT = 12;

// A key stage stays open once it is reached; any other is fought only once.
std::string buildingOf(const PveStageInfoData& stage, int32_t stageCur, bool canEnter)
{
    if (canEnter) return URLConst::getChapterBuilderN(stage.icon);
    // This picture serves key stages that are not reached yet and plain stages that are behind the
    // player. The last one is left for plain stages still ahead.
    if (stage.keyStage || stageCur > stage.id) return URLConst::getChapterBuilderD(stage.icon);
    return URLConst::getChapterBuilderS(stage.icon);
}

}  // namespace

void CheckPointItemRender::init()
{
    Component::init();
    plate_ = add(make<SkinImage>());
    buildImg = add(make<SkinImage>());
    cups_ = add(make<Cups>(PveConst::ALL_STARS, 0));
    onTap({this, &CheckPointItemRender::enter});
}

void CheckPointItemRender::setData(const PveStageInfoData& stage, int32_t stageCur, const std::string& stageBack)
{
    stageId = stage.id;
    keyStage = stage.keyStage != 0;
    // Ids are compared as an order. With stageCur 5, key stage 3 and plain stage 5 can be entered,
    // but plain stage 3 and key stage 6 cannot.
    canEnter_ = keyStage ? stageCur >= stageId : stageCur == stageId;
    name("stage" + std::to_string(stageId));

    buildImg->bg(buildingOf(stage, stageCur, canEnter_));
    // The plate and the cups are placed by this size, so the picture has to be set first.
    width(buildImg->width());
    height(buildImg->height());
    plate_->bg(keyStage ? stageBack : "");
    // The plate is centred and its lower edge hangs 18 below the building: for heights of 100 and
    // 40 its y is 78.
    plate_->move((width() - plate_->width()) / 2, height() + PLATE_DROP - plate_->height());
    cups_->visible(keyStage);
    cups_->num(stage.star);
    cups_->place(CUPS_LEFT, height() - PLATE_DROP);
    move(stage.x, stage.y);
}

void CheckPointItemRender::enter()
{
    if (!canEnter_) return;
    Controller::pve().tapped(stageId, PveController::STAGE_INFO_TYPE_1, keyStage);
    PveCGMessage::CG_STAGE_ENTER(FunctionList::functionID, stageId);
}

void StageMapPage::setData(const ChapterData& chapter)
{
    showMap(*map, chapter.bg);
    title->bg(chapter.name);
    while (itemRenderList.size() < chapter.stageInfos.size()) itemRenderList.push_back(stages->add(make<CheckPointItemRender>()));
    for (size_t i = 0; i < itemRenderList.size(); ++i) {
        itemRenderList[i]->visible(i < chapter.stageInfos.size());
        if (i < chapter.stageInfos.size()) itemRenderList[i]->setData(chapter.stageInfos[i], chapter.stageCur, chapter.stageBack);
    }
    // What stands nearer hides what stands behind it.
    stages->sort([](const auto& a, const auto& b) { return a.y() + a.height() < b.y() + b.height(); });
}

CheckPointItemRender* StageMapPage::getStageById(int32_t id) const
{
    // A hidden building keeps the id of an earlier chapter, hence the check. The page still owns
    // the result, which may stand for another stage after the next setData.
    for (const auto& render : itemRenderList)
        if (render->visible() && render->stageId == id) return render.get();
    return nullptr;
}
