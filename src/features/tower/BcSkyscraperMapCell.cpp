/*
 * Draws the tower from its stage data and the progress held in Controller::pve(). configUI() ties
 * the widgets to floors_; fill() then takes the whole list, hides floors without a stage and lets
 * show() set buttons and chests for the others. One arrow marks what comes next on the current
 * floor and one glow the chest that waits; fill() stops both before it draws again.
 */
#include "features/tower/BcSkyscraperMapCell.h"

#include "core/figure/SkeletonManager.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/sys/Global.h"
#include "features/pve/PveController.h"
#include "features/tips/TipsSkyBoxView.h"
#include "features/tower/SkyscraperStageInfoView.h"
#include "features/tower/TowerEnemyData.h"
#include "features/tower/TowerMessage.h"
#include "widgets/parts.h"

namespace {

bool chestWaitsOn(const PveStageInfoData& stage)
{
    return stage.id == Controller::pve().stageCur && Controller::pve().isReward == TowerConst::CHEST_WAITS;
}

}  // namespace

void BcSkyscraperMapCell::configUI()
{
    skyScraperM->loadbg(URLConst::getMapPath("skyScraper_M"), Global::STAGE_MAP_WIDTH, CELL_MAX_HEIGTH);
    for (int32_t i = 0; Floor & floor : floors_) {
        const std::string index = std::to_string(i++);
        floor.button = named<ImageButton>("stage_" + index);
        floor.number = named<Text>("number_" + index);
        floor.closedChest = named<ImageButton>("box_" + index);
        floor.openChest = named<ImageButton>("box_" + index + "_n");

        // The handlers refer into floors_, a fixed array, and read the stage at the click, so
        // fill() need not bind them again.
        floor.button->onClick = [&floor] {
            if (floor.stage.id <= Controller::pve().stageCur) View::skyscraperStageInfoView().toggle(floor.stage.id);
        };
        floor.closedChest->onClick = [&floor] {
            View::tipsSkyBoxView().show();
            View::tipsSkyBoxView().setData(floor.stage);
        };
        floor.openChest->onClick = [&floor] {
            if (chestWaitsOn(floor.stage)) TowerCGMessage::CG_TOWER_REWARD();
        };
    }
}

void BcSkyscraperMapCell::fill(const Value& row)
{
    const auto& stages = row.as<std::vector<PveStageInfoData>>();
    stopArrowEffect();
    if (arrow_) arrow_->visible(false);
    for (size_t i = 0; i < floors_.size(); ++i) {
        Floor& floor = floors_[i];
        // With 10 stages, floors 10 to 14 are hidden; stages beyond the fifteenth are not drawn.
        const bool exists = i < stages.size();
        floor.button->visible(exists);
        floor.number->visible(exists);
        floor.closedChest->visible(false);
        floor.openChest->visible(false);
        if (!exists) continue;
        floor.stage = stages[i];
        show(floor);
    }
}

void BcSkyscraperMapCell::show(const Floor& floor)
{
    const PveController& pve = Controller::pve();
    const bool isCurrent = floor.stage.id == pve.stageCur, chestWaits = chestWaitsOn(floor.stage);
    // With stageCur at 5, floor 4 is done and 6 is not; 5 is done only once its chest is claimed.
    const bool isDone = floor.stage.id < pve.stageCur || (isCurrent && pve.isReward == TowerConst::CHEST_CLAIMED);
    floor.button->disabled(!isCurrent || isDone);
    floor.closedChest->visible(!isDone && !chestWaits);
    floor.openChest->visible(isDone || chestWaits);
    floor.openChest->disabled(!chestWaits);

    // The closed chest is hidden while the reward waits, but its position still serves to place
    // the arrow.
    if (isCurrent && !isDone) pointAt(chestWaits ? *floor.closedChest : *floor.button);
    if (!chestWaits || glow_) return;
    ImageButton& chest = *floor.openChest;
    glow_ = SkeletonManager::showEffect(URLConst::UI_BAOXIANG, &chest, chest.width() / 2, chest.height() / 2, true, false);
}

void BcSkyscraperMapCell::pointAt(const Component& target)
{
    if (!arrow_) {
        arrow_ = SkeletonManager::showEffect(URLConst::UI_CHAPTE_EFFECTR, this, 0, 0, true, false);
        arrow_->name("tower_arrow");
    }
    // Half the width across and 50 below the target's y: an x of 200 and a width of 81 give 240.
    arrow_->place(target.x() + toInt(target.width()) / 2, target.y() + 50);
    arrow_->visible(true);
    arrow_->start();
}

void BcSkyscraperMapCell::stopArrowEffect()
{
    if (arrow_) arrow_->stop();
    // The arrow is kept for the next pointAt(); the glow is dropped, as the next one may belong to
    // another chest.
    discard(glow_);
}
