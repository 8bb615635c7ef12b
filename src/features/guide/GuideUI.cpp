/*
 * Draws a step over the game: the dark mask with its hole, strips that catch touches beside it,
 * pictures, the skip button and the arrows. updateGuideUI() needs its order, because
 * setMaskShape() writes the measured box back into the step's data and addArrow() reads it from
 * there. Arrows hung in the target's panel are outside guideUI, so removeGuide() does not reach
 * them and the caller has to hand them to clearArrows(). The wait cover is separate from the step
 * and goes when one is drawn.
 */
#include "features/guide/GuideUI.h"

#include <numbers>

#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"
#include "core/utils/TweenUtils.h"
#include "engine/display/Stage.h"
#include "features/story/storyElements.h"

namespace {

constexpr uint32_t COLOR_MASK = 0x000000;
constexpr double longestWaitMs = 2000;

struct ArrowSide {
    std::string_view dir;
    double quarterTurns;
    Point place;  // in parts of the box
};
// Each side gives the middle of an edge and the turn of the arrow there: "right" on a box at
// 100,200 of 80 by 40 is the point 180,220, turned by 90 degrees.
constexpr ArrowSide arrowSides[] = {
    {"left", 3, {0, 0.5}}, {"right", 1, {1, 0.5}}, {"top", 0, {0.5, 0}}, {"bottom", 2, {0.5, 1}}, {"middle", 0, {0.5, 0.5}}};

// The top byte of color is the strength of a tint: 0x80FF0000 lays red at 128/255 over the whole
// window, under the dark layer; a top byte of 0 means no tint. The mask itself takes no touches.
Ref<engine::Container> newMask(Rect hole, double radius, double alphaBg, uint32_t color)
{
    auto mask = make<engine::Container>();
    mask->touchable(false);
    if (color >> 24)
        mask->add(make<engine::Quad>(Global::WIN_WIDTH, Global::WIN_HEIGHT, color & 0xFFFFFF))->alpha((color >> 24) / 255.0);
    engine::MaskQuad* dark = mask->add(make<engine::MaskQuad>(Global::WIN_WIDTH, Global::WIN_HEIGHT, COLOR_MASK));
    dark->hole(hole, radius);
    dark->alpha(alphaBg);
    return mask;
}

// Swallows every touch beside the box.
Ref<engine::Container> newHoleSprite(Rect box)
{
    // The four strips meet without overlapping. In a window of 1000 by 600 with a box at 400,200
    // of 100 by 50, the left one is 400 wide, the right one 500, both full height; between them
    // lie one of 200 above and one of 350 below.
    const double width = Global::WIN_WIDTH, height = Global::WIN_HEIGHT, right = box.x + box.width, bottom = box.y + box.height;
    auto sprite = make<engine::Container>();
    for (const Rect& strip : {Rect{0, 0, box.x, height}, Rect{right, 0, width - right, height}, Rect{box.x, 0, box.width, box.y},
                              Rect{box.x, bottom, box.width, height - bottom}})
        sprite->add(make<engine::Quad>(strip.width, strip.height, COLOR_MASK))->place(strip.x, strip.y);
    // Not to be seen, yet still there to be touched.
    sprite->alpha(0.001);
    return sprite;
}

// In its parent. What code has made need not begin at its own corner, and a dialog zooms about its middle.
Rect boxOf(const engine::DisplayObject& target)
{
    // Coordinates are those of the target's parent. Components go by their own size, less the
    // pivot; anything else is measured.
    if (!dynamic_cast<const Component*>(&target)) return target.boundsIn(target.parent());
    return {target.x() - target.pivotX(), target.y() - target.pivotY(), target.width(), target.height()};
}

}  // namespace

void GuideUI::showWait()
{
    if (!waitbg_) waitbg_ = make<engine::Quad>(1, 1, COLOR_MASK);
    waitbg_->size(Global::WIN_WIDTH, Global::WIN_HEIGHT);
    waitbg_->alpha(0.01);
    View::screen().guide->addAt(waitbg_, 0);  // a story in front of it can be tapped
    // A repeated call does not restart the timer, so the limit counts from the first one.
    // hideWait() stops it, which gives the next wait its full time.
    if (!waitMaskTimeout_.running()) waitMaskTimeout_.once(longestWaitMs, {this, &GuideUI::hideWait});
}

void GuideUI::hideWait()
{
    waitMaskTimeout_.stop();
    if (waitbg_) waitbg_->removeFromParent();
}

// The data is taken by value, as measuring changes it. With several shapes, the last one serves
// the arrows.
GuideUI::Arrows GuideUI::updateGuideUI(std::vector<TutorUIData> uiDatas, engine::DisplayObject* target)
{
    hideWait();
    show();  // first, so that the target can be measured from here
    setGuideUI(uiDatas, target);
    const TutorUIData* shape = nullptr;
    for (const TutorUIData& item : uiDatas)
        if (item.type == "shape") shape = &item;
    Arrows arrows = setArrows(uiDatas, shape, target);
    startFadein();
    return arrows;
}

// Arrows in the target's panel are not children here and keep their state.
void GuideUI::standAside(bool isAside)
{
    for (size_t i = 0; i < guideUI->childCount(); ++i)
        guideUI->child(i)->visible(!isAside || guideUI->child(i) == skipGuide_.get());
}

// Probes the middle and the four quarter points; one that hits the target or something inside it
// is enough. The guide layer is made untouchable meanwhile, or its own strips would be hit, and is
// restored on every way out.
bool GuideUI::isCovered(const engine::DisplayObject& target)
{
    if (!target.parent()) return true;
    engine::Container& layer = *View::screen().guide;
    layer.touchable(false);
    engine::Finally done([&] { layer.touchable(true); });
    const Rect box = boxOf(target);
    for (const Point part : {Point{0.5, 0.5}, {0.25, 0.25}, {0.75, 0.25}, {0.25, 0.75}, {0.75, 0.75}}) {
        const Point at = target.parent()->toStage({box.x + box.width * part.x, box.y + box.height * part.y});
        for (const engine::DisplayObject* hit = engine::Stage::instance().hitTest(at); hit; hit = hit->parent())
            if (hit == &target) return false;
    }
    return true;
}

void GuideUI::removeGuide()
{
    if (skipGuide_) skipGuide_->removeFromParent();  // it serves every step
    guideUI->removeAll(true);
}

void GuideUI::clearArrows(const Arrows& arrows)
{
    for (const auto& arrow : arrows) arrow->destroy();
}

void GuideUI::clear()
{
    // Detached before the base class clears the stage, so that the one button can be added again
    // later.
    if (skipGuide_) skipGuide_->removeFromParent();
    hideWait();
    StoryStage::clear();
}

void GuideUI::setGuideUI(std::vector<TutorUIData>& uiDatas, engine::DisplayObject* target)
{
    guideUI->place(0, 0);
    for (TutorUIData& item : uiDatas) {
        if (item.type == "shape") setMaskShape(item, target);
        if (item.type != "eff" && item.type != "image") continue;
        const Ref<engine::DisplayObject> element = StoryElement::build(item.xml);
        guideUI->add(element);
        if (!item.fadein.empty()) fadeins_.emplace_back(element, item.fadein);
    }
    if (!skipGuide_) {
        skipGuide_ = make<Group>();
        skipGuide_->styleName("guide_skip");
        skipGuide_->onTap([this] { onSkip(); });
    }
    // Added last, to lie above the pictures and the mask.
    guideUI->add(skipGuide_);
}

// With autoLayout, w and h are margins around the target: for one of 100 by 40 at 300,200 and
// margins of 10, the box is 290,190 of 120 by 60 and the radius (100 + 10) / 2 = 55. Without it
// the box is taken as given.
void GuideUI::setMaskShape(TutorUIData& uiData, engine::DisplayObject* target)
{
    Rect box{double(uiData.x), double(uiData.y), double(uiData.w), double(uiData.h)};
    double radius = uiData.r;
    if (uiData.autoLayout && target && target->parent()) {
        const Rect own = boxOf(*target);
        const Point corner = guideUI->toLocal(target->parent()->toStage({own.x, own.y}));
        radius = toInt((std::max(own.width, own.height) + box.width) / 2);
        box = {corner.x - box.width, corner.y - box.height, own.width + 2 * box.width, own.height + 2 * box.height};
        uiData.x = toInt(box.x);  // the arrows measure against it
        uiData.y = toInt(box.y);
        uiData.w = toInt(box.width);
        uiData.h = toInt(box.height);
        uiData.r = toInt(radius);
    }
    // A circle's box is a square of twice the radius, which addArrow() works out in the same way.
    // An unknown shape draws neither mask nor strips.
    if (uiData.shape == "circle")
        box.width = box.height = 2 * radius;
    else if (uiData.shape == "rect")
        radius = uiData.rad / 2.0;
    else
        return;
    const Rect hole{std::ceil(box.x), std::ceil(box.y), std::ceil(box.width), std::ceil(box.height)};
    guideUI->addAt(newMask(hole, radius, uiData.alpha, uiData.color), 0);
    // Ends up beneath the mask, which lets touches through to it. The strips use the box itself,
    // so the corners around a round hole stay open to touches.
    guideUI->addAt(newHoleSprite(box), 0);
}

GuideUI::Arrows GuideUI::setArrows(const std::vector<TutorUIData>& uiDatas, const TutorUIData* shape,
                                   engine::DisplayObject* target)
{
    if (!shape) skipGuide_->removeFromParent();  // nothing holds the player
    Arrows arrows;
    for (const TutorUIData& item : uiDatas)
        if (item.type == "arrow") arrows.push_back(addArrow(item, shape, target));
    return arrows;
}

// An arrow hangs either beside the target, in its parent's coordinates, or in guideUI against the
// shape's box. With neither at hand it is returned without a parent.
Ref<engine::DisplayObject> GuideUI::addArrow(const TutorUIData& uiData, const TutorUIData* shape, engine::DisplayObject* target)
{
    auto arrow = make<SkeletonSprite>();
    arrow->name("guide_arrow");
    arrow->initRes(uiData.res, {}, true, false);
    Rect box;
    if (uiData.parent == "target" && target && target->parent()) {
        target->parent()->add(arrow);
        box = boxOf(*target);
    } else if (shape) {
        guideUI->add(arrow);
        box = {double(shape->x), double(shape->y), double(shape->w), double(shape->h)};
        if (shape->shape == "circle") box.width = box.height = 2.0 * shape->r;
    }
    for (const ArrowSide& side : arrowSides) {
        if (side.dir != uiData.dir) continue;
        arrow->rotation(side.quarterTurns * std::numbers::pi / 2);
        arrow->place(box.x + box.width * side.place.x, box.y + box.height * side.place.y);
    }
    // The offset is not turned with the arrow: on a box at 290,190 of 120 by 60, "right" with
    // offsetX 5 gives 415,220.
    arrow->place(arrow->x() + uiData.offsetX, arrow->y() + uiData.offsetY);
    return arrow;
}

void GuideUI::startFadein()
{
    // The list is emptied as it is read, so no element fades in again with the next step.
    for (const auto& [element, fadein] : std::exchange(fadeins_, {})) TweenUtils::to(element.get(), 0, fadein);
}
