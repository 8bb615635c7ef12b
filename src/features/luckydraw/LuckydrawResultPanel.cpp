/*
 * Plays the reveal of a draw, one prize at a time. begin empties the grid and sets rewardNum_, on
 * which the grid and the size of the rays depend, so it has to come before the first prize.
 * Showing a prize adds a cell, fills it and lets it fly from above the grid to its place. When it
 * lands, onLanded tells the owner, who then sends the next.
 */
#include "features/luckydraw/LuckydrawResultPanel.h"

#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "features/luckydraw/BonusController.h"
#include "widgets/ItemProxy.h"
#include "widgets/heads.h"
#include "widgets/prices.h"

namespace {

constexpr double FLIGHT_SECONDS = 0.3;
constexpr int32_t RARE_QUALITY = 3;

struct PrizeGrid {
    size_t columns;
    double left, stepX, stepY;
};
constexpr PrizeGrid USUAL_GRID{4, 12, 152, 160}, GRID_OF_SIX{3, 70, 180, 210};

}  // namespace

void LuckydrawResultPanel::configUI()
{
    isClosePanelByClickMask = false;
    btnOk->onClick = {this, &BasePanel::close};
    // The answer comes back through the controller and starts a new reveal in this same panel.
    btnMorebuy->onClick = [] { Controller::bonus().drawAgain(); };

    // With the pivot in the middle of the lower edge, the recoil in fly() squeezes the chest
    // towards its foot. Moving it by the same amounts makes up for the shifted pivot.
    chest->pivotX(chest->width() / 2);
    chest->pivotY(chest->height());
    chest->move(chest->x() + chest->pivotX(), chest->y() + chest->pivotY());
}

void LuckydrawResultPanel::begin(size_t prizes)
{
    const BonusController::Purchase& draw = Controller::bonus().lastDraw();
    resultTitle->text(getLang("luckDrawResult", {draw.buyItemName, draw.buyItemNum}));
    btnMorebuy->label(getLang("moreBuy", {draw.buyItemNum}));
    showPrice(morebuyPrice, draw.buyCostcurrentyType, draw.buyCostCurrenyNum);
    showButtons(false);

    // Before the cells go: a flight that still landed would call onLanded in the midst of the new
    // reveal.
    stopFlight();
    rewardNum_ = prizes;
    proxies_.clear();
    resultShow->removeAll(true);
    shine->removeAll(true);
}

void LuckydrawResultPanel::showButtons(bool shown)
{
    btnOk->visible(shown);
    btnMorebuy->visible(shown);
    morebuyPrice->visible(shown);
}

void LuckydrawResultPanel::showGiveItemEffect(const ItemInfoData& item, size_t place)
{
    const auto parts = make<BcResultItemBaseProxy>(addCell("bc_resultItem", place));
    parts->itemName->text(item.name);
    // A single piece goes without a number.
    parts->itemNum->text(item.useGetNum == 1 ? "" : std::to_string(item.useGetNum));
    const auto square = make<ItemProxy>(parts->picture);
    square->setData(item, false);
    square->tip(true);
    proxies_.push_back(square);
    fly(*parts->targetGroup, place, item.quality >= RARE_QUALITY);
}

void LuckydrawResultPanel::showGiveSecrEffect(const SecrInfoData& secretary, size_t place)
{
    const auto parts = make<BcResultCharBaseProxy>(addCell("bc_resultChar", place));
    parts->nameText->text(secretary.name);
    const auto head = make<SecretaryHeadProxy>(parts->picture);
    head->setData(secretary);
    head->isShowTips(true);
    proxies_.push_back(head);
    // A secretary shines whatever her quality, an item only from RARE_QUALITY on or when it is the
    // sole prize.
    fly(*parts->targetGroup, place, true);
}

Ref<Group> LuckydrawResultPanel::addCell(const std::string& layout, size_t place)
{
    const auto cell = resultShow->add(make<Group>());
    cell->styleName(layout);
    cell->name("prize" + std::to_string(place));
    cell->move(resultShow->width() / 2, resultShow->y() - 100);
    // Starts from nothing; fly() brings it to full size on the way.
    cell->scale(0);
    return cell;
}

Point LuckydrawResultPanel::placeOf(const Group& cell, size_t place) const
{
    // A sole prize stands in the centre, cut to whole coordinates.
    if (rewardNum_ == 1)
        return {std::trunc((resultShow->width() - cell.width()) / 2), std::trunc((resultShow->height() - cell.height()) / 2)};
    const PrizeGrid& grid = rewardNum_ == 6 ? GRID_OF_SIX : USUAL_GRID;
    // Remainder and whole quotient give column and row. Place 4 of six prizes is column 1, row 1,
    // at x 70 + 180 = 250 and y 210; in the usual grid it begins the second row, at x 12 and y
    // 160.
    return {grid.left + double(place % grid.columns) * grid.stepX, double(place / grid.columns) * grid.stepY};
}

void LuckydrawResultPanel::fly(Group& cell, size_t place, bool isRare)
{
    const Point goal = placeOf(cell, place), middle{goal.x + cell.width() / 2, goal.y + cell.height() / 2};
    // Takes the middle of the goal, worked out beforehand, as the centre for the rays. They start
    // before onLanded, which may already send the next prize.
    const auto land = [this, middle, isRare] {
        if (isRare || rewardNum_ == 1) shineAt(middle);
        onLanded();
    };
    flight_ = engine::Tween::run(&cell, FLIGHT_SECONDS, {{"x", goal.x}, {"y", goal.y}, {"scaleX", 1}, {"scaleY", 1}},
                                 {.end = {this, land}});

    // The chest recoils.
    engine::Tween::stopAll(chest.get());
    // Sets the chest 8 percent wider and 12 percent lower, and the tween below lets it spring
    // back. The recoil from the prize before was stopped so that two tweens do not pull at the
    // same scale.
    chest->scaleX(1.08);
    chest->scaleY(0.88);
    engine::Tween::run(chest.get(), FLIGHT_SECONDS, {{"scaleX", 1}, {"scaleY", 1}}, {.easing = "easeOutBack"});
}

void LuckydrawResultPanel::shineAt(Point middle)
{
    const double size = rewardNum_ == 1 ? 0.8 : 0.42;
    const auto rays = SkeletonManager::showEffect(URLConst::UI_getChar, shine.get(), middle.x, middle.y, true, false);
    rays->scale(0);
    engine::Tween::run(rays.get(), FLIGHT_SECONDS, {{"scaleX", size}, {"scaleY", size}}, {.easing = "easeOutBack"});
}
