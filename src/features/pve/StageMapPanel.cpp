/*
 * Turns the map's pages and points the arrow at a stage. A swipe or a flick button records the
 * direction and asks the controller for the neighbouring chapter; nothing moves until the answer
 * reaches setData. There a recorded turn swaps the two pages and slides them, while a chapter that
 * came without a turn fills the shown page in place. The arrow waits until the panel has settled
 * and is hidden when it closes.
 */
#include "features/pve/StageMapPanel.h"

#include "core/figure/SkeletonManager.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/sys/Global.h"
#include "features/pve/PveController.h"
#include "widgets/tabs.h"

namespace {

constexpr double MOVE_DIS = 50, SLIDE_SECONDS = 0.2, DOTS_RISE = 150, DOTS_MARGIN = 16;

void switchDifficulty(int32_t difficulty)
{
    PveController& pve = Controller::pve();
    // A tap on the current tab does nothing. If the other difficulty has had no chapter yet, its
    // id is -1 and the server chooses.
    if (pve.difficulty != difficulty) pve.goChapter(difficulty == PveConst::NORMAL ? pve.id : pve.eliteId, difficulty);
}

}  // namespace

void StageMapPanel::configUI()
{
    panelEffectType = PanelEffect::slide;
    other_ = addPage();
    shown_ = addPage();
    dots_ = add(make<PageBottom>());
    dots_->touchable(false);
    stageN->onClick = [] { switchDifficulty(PveConst::NORMAL); };
    stageH->onClick = [] { switchDifficulty(PveConst::ELITE); };
    stageFlickLeft->onClick = [this] { turn(LEFT); };
    stageFlickRight->onClick = [this] { turn(RIGHT); };
    onTouch().add({this, &StageMapPanel::swipe});
    part("getStageById", [this](const Value& id) {  // -1: the next to win
        return shown_->getStageById(id.integer() == -1 ? Controller::pve().stageCur : id.integer());
    });
}

Ref<StageMapPage> StageMapPanel::addPage()
{
    const Ref<Group> page = pages->add(make<Group>());
    page->styleName("stage_map_page");
    page->visible(false);
    return make<StageMapPage>(page);
}

void StageMapPanel::setData(const ChapterData& chapter)
{
    // A slide that still runs is finished first, since slideIn swaps the pages and expects them at
    // rest.
    endSlide();
    // The turn is used up here, so that the next chapter does not slide in by mistake.
    if (turn_ != NONE) slideIn(std::exchange(turn_, NONE));
    shown_->targetGroup->visible(true);
    shown_->setData(chapter);
    updateArrowEffect();

    dots_->totalPage(chapter.chapterCur);
    dots_->updateCurPage(chapter.id);
    dots_->place(toInt(Global::FULL_WIDTH - dots_->bottomWidth()) >> 1, Global::WIN_HEIGHT - DOTS_RISE);
    dotsBed->x(dots_->x() - DOTS_MARGIN);
    dotsBed->width(dots_->bottomWidth() + 2 * DOTS_MARGIN);
    markTab(*stageN, chapter.difficulty == PveConst::NORMAL);
    markTab(*stageH, chapter.difficulty == PveConst::ELITE);
    stageFlickLeft->visible(chapter.id != 1);
    // chapterCur is the furthest open chapter, so there is no way right from it.
    stageFlickRight->visible(chapter.id != chapter.chapterCur);
}

void StageMapPanel::settle()
{
    isSettled_ = true;
    updateArrowEffect();
}

void StageMapPanel::rest()
{
    isSettled_ = false;
    turn_ = NONE;
    endSlide();
    updateArrowEffect();
}

void StageMapPanel::swipe(const engine::TouchEvent& touch)
{
    if (touch.phase == engine::TouchPhase::began) swipeStart_ = touch.stage.x;
    const double distance = touch.stage.x - swipeStart_;
    // A touch from 400 to 340 moves by -60 and turns right; one that ends less than 50 away is no
    // swipe.
    if (touch.phase == engine::TouchPhase::ended && std::abs(distance) >= MOVE_DIS) turn(distance > 0 ? LEFT : RIGHT);
}

void StageMapPanel::turn(Turn way)
{
    PveController& pve = Controller::pve();
    // chapterId() changes with the answer, not with the request, so a second swipe to the right
    // before it asks for the same chapter again. The sum is made in 64 bits, so it cannot
    // overflow.
    const int64_t target = int64_t(pve.chapterId()) + way;
    if (way == LEFT ? target <= 0 : target > pve.chapterCur) return;
    turn_ = way;
    pve.goChapter(int32_t(target), pve.difficulty);
}

void StageMapPanel::askAgain()
{
    PveController& pve = Controller::pve();
    // At chapter 3 with a turn to the right pending, this asks for 4 again, and turn_ stays set
    // for the slide. Without a turn it asks for 3.
    pve.goChapter(pve.chapterId() + turn_, pve.difficulty);  // a turn may have lost its answer
}

// The page that is shown always stands at 0 among the pages, and they come to rest at 0.
void StageMapPanel::slideIn(Turn way)
{
    std::swap(shown_, other_);
    shown_->targetGroup->x(0);
    other_->targetGroup->x(-way * Global::STAGE_MAP_WIDTH);
    pages->index(other_->targetGroup.get(), 0);  // the pictures are wider than the pages
    // For a turn to the right the old page stands at minus one width and the group at plus one, so
    // the old page is still seen at 0 and the new one waits on the right. As the group goes to 0,
    // the new page takes its place.
    pages->x(way * Global::STAGE_MAP_WIDTH);
    slide_ = engine::Tween::run(pages.get(), SLIDE_SECONDS, {{"x", 0}}, {.end = {this, &StageMapPanel::endSlide}});
}

void StageMapPanel::endSlide()
{
    slide_.stop();
    pages->x(0);
    other_->targetGroup->visible(false);
}

void StageMapPanel::updateArrowEffect()
{
    const PveController& pve = Controller::pve();
    const CheckPointItemRender* target = shown_->getStageById(pve.curStageId);
    if (!target) target = shown_->getStageById(pve.stageCur);
    // On the furthest open chapter the arrow needs a reached stage; on earlier ones a curStageId
    // of -1 hides it.
    const bool isWanted = pve.chapterId() >= pve.chapterCur ? pve.stageCur != 0 : pve.curStageId != -1;
    const bool shows = isSettled_ && isWanted && target;
    if (arrow_) arrow_->visible(shows);
    if (!shows) return;
    // The effect is made when it is first needed and afterwards just shown, hidden or moved.
    if (!arrow_) {
        arrow_ = SkeletonManager::showEffect(URLConst::UI_CHAPTE_EFFECTR, pages.get(), 0, 0, true, false);
        arrow_->name("stage_arrow");
    }
    arrow_->place(target->x() + target->width() / 2, target->y() + target->height() / 2);
}
