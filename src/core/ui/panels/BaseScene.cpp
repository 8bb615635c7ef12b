/*
 * Stacks a scene as background, scenery and elements, and lets its background be dragged.
 * loadBackGound() needs the layers that init() makes; it sets the picture, extends it to a taller
 * window and places the scene through initPos(), which a subclass may override. Dragging moves the
 * whole scene, not just the picture, and addTween() lets it glide.
 */
#include "core/ui/panels/BaseScene.h"

#include "core/mvc/ICache.h"
#include "core/res/Resource.h"
#include "core/res/textures.h"
#include "core/sys/Global.h"

namespace {
constexpr double MOVE_COEFFICIENT = 5;  // from the last step of a drag to its glide
}

void BaseScene::init()
{
    Group::init();
    add(sceneryLayer = make<engine::Container>());
    add(elementLayer = make<engine::Container>());
    configUI();
}

void BaseScene::hide() { destroy(); }

void BaseScene::clearAllItem()
{
    // Backwards, so that an item that leaves the layer as it is destroyed does not shift those
    // still to come.
    for (size_t i = elementLayer->childCount(); i-- > 0;)
        if (auto* item = dynamic_cast<ICache*>(elementLayer->child(i))) item->destroy();
}

void BaseScene::loadBackGound(const std::string& texture, bool isDrag)
{
    if (texture.empty()) return;
    if (!background) {
        background = make<engine::Image>();
        background->blend(engine::Blend::none);
        addAt(background, 0);
    }
    background->texture(Resource::getTexture(texture));
    background->fitTexture();
    continueBackground();
    if (isDrag) onTouch().add({this, &BaseScene::drag});
    initPos();
}

// In a window that is taller than the picture, its first and last rows go on to the edges.
void BaseScene::continueBackground()
{
    const double width = background->width(), height = background->height();
    // For a window of 1300 and a picture of 1136 this is 83: 82 to the window's edge and one to
    // spare. The strip is 84 high and starts at -83 above, so it overlaps the picture by one row.
    const double bare = std::ceil((Global::WIN_HEIGHT - height) / 2) + 1;
    for (bool isAbove : {true, false}) {
        Ref<engine::Image>& edge = isAbove ? above_ : below_;
        if (edge) std::exchange(edge, nullptr)->destroy();
        if (Global::WIN_HEIGHT <= height) continue;
        edge = make<engine::Image>(background->texture()->region({0, isAbove ? 1 : height - 2, width, 1}));
        edge->height(bare + 1);
        edge->y(isAbove ? -bare : height - 1);
        sceneryLayer->addAt(edge, 0);
    }
}

void BaseScene::initPos()
{
    move((Global::WIN_WIDTH - background->width()) / 2, (Global::WIN_HEIGHT - background->height()) / 2);
}

void BaseScene::addTween(int targetX, Callback<void()> end)
{
    glide_.stop();
    glide_ = engine::Tween::run(this, 0.5, {{"x", targetX}}, {.easing = "easeOut", .end = std::move(end)});
}

void BaseScene::drag(engine::TouchEvent& touch)
{
    switch (touch.phase) {
    case engine::TouchPhase::began:
        glide_.stop();
        storedX_ = touch.stage.x;
        break;
    case engine::TouchPhase::moved:
        x(bounded(x() + touch.previous.x - storedX_));
        storedX_ = touch.previous.x;
        break;
    // Lifted at 125 with 110 stored, the scene glides (125 - 110) * 5 = 75 further, as far as
    // bounded() allows.
    case engine::TouchPhase::ended: addTween(toInt(bounded(x() + toInt((touch.stage.x - storedX_) * MOVE_COEFFICIENT)))); break;
    case engine::TouchPhase::cancelled: break;
    }
}

// Needs a background. One of 1000 in a window of 640 gives a range from -360 to 0.
double BaseScene::bounded(double px) const { return std::max(std::min(px, 0.0), Global::WIN_WIDTH - background->width()); }
