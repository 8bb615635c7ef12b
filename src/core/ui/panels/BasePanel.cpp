/*
 * Builds a panel from its layout and passes its requests to show and hide on to EffectManager,
 * which alone changes its state. init() creates the components, then binds them, and calls
 * configUI() last. close() goes through the owner when there is one, so that the screen learns of
 * it, while hide() goes straight to the queues.
 */
#include "core/ui/panels/BasePanel.h"

#include "core/sys/Global.h"
#include "core/ui/controls/Scroller.h"
#include "core/ui/controls/buttons.h"
#include "core/ui/controls/images.h"
#include "core/ui/panels/EffectManager.h"
#include "core/ui/panels/PanelLayer.h"

namespace {

void scrollBack(engine::Container& within)
{
    if (auto* scroller = dynamic_cast<Scroller*>(&within)) scroller->scrollTo(0);
    for (size_t i = 0; i < within.childCount(); ++i)
        if (auto* inner = dynamic_cast<engine::Container*>(within.child(i))) scrollBack(*inner);
}

}  // namespace

void BasePanel::init()
{
    Group::init();
    styleName(layout_);
    bind();
    if ((closeBtn = getComponent<BaseButton>(layout_ + ".btn_close"))) closeBtn->onClick = {this, &BasePanel::close};
    if ((bgImage = getComponent<SkinImage>(layout_ + ".base_image"))) {
        // Makes up for the panel's own offset at rest: in a window 720 wide the image stands at
        // -40 and the slide ends at 40, so the image starts at the window's edge.
        bgImage->x((640 - int(Global::WIN_WIDTH)) >> 1);
        bgImage->y(-restingY());
        bgImage->width(Global::WIN_WIDTH);
        bgImage->height(Global::WIN_HEIGHT);
        bgImage->touchable(false);
        bgImage->blend(engine::Blend::none);
    }
    part("closeBtn", closeBtn);
    part("bgImage", bgImage);
    configUI();
}

double BasePanel::restingY() const { return toInt(Global::WIN_HEIGHT - std::max<double>(height(), Global::FULL_HEIGHT)) >> 1; }

void BasePanel::panelType(PanelType type)
{
    type_ = type;
    if (type != PanelType::page) isClosePanelByClickMask = true;
}

void BasePanel::show() { EffectManager::instance().show(*this); }
void BasePanel::hide() { EffectManager::instance().hide(*this); }
bool BasePanel::isWanted() const { return isShown() || EffectManager::instance().isQueued(*this); }

void BasePanel::scrollToBeginning() { scrollBack(*this); }

void BasePanel::close()
{
    if (owner)
        owner->close();
    else
        hide();
}

void BasePanel::destroy()
{
    // Leaving the queues and the layer may drop the last reference to this panel while destroy()
    // still runs.
    const Ref<BasePanel> alive(this);
    EffectManager::instance().together([this] {
        // The owner is cleared first, so a close() from here on ends in hide().
        if (const WeakRef<IView> screen = std::exchange(owner, {}); screen && isWanted()) screen->close();
        EffectManager::instance().takeOff(*this);
        closeBtn = nullptr;
        bgImage = nullptr;
        Group::destroy();
        EffectManager::instance().hide(*this);  // out of the queue
    });
}
