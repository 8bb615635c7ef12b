/*
 * Keeps the open panels in two orders that may differ: open_ says who counts as the topmost, the
 * child list who is drawn above whom. EffectManager asks replacedBy() who must go, takes those off
 * with closeView() and then calls addView(). Both of these place the mask anew, and a tap on it
 * comes back as maskTapped(), which may close the topmost.
 */
#include "core/ui/panels/PanelLayer.h"

#include "core/sys/Global.h"
#include "core/ui/UIConst.h"
#include "core/ui/panels/EffectManager.h"
#include "engine/display/shapes.h"

void MaskSprite::init()
{
    auto sheet = make<engine::Quad>(width_, height_, 0x000000);
    sheet->alpha(UIConst::MASK_ALPHA);
    sheet->onTouch().add([this](engine::TouchEvent& touch) {
        if (touch.phase == engine::TouchPhase::ended) touchCallback();
    });
    add(sheet);
}

void PanelLayer::init()
{
    mask_ = make<MaskSprite>(Global::WIN_WIDTH, Global::WIN_HEIGHT);
    mask_->touchCallback = {this, &PanelLayer::maskTapped};
}

std::vector<Ref<BasePanel>> PanelLayer::replacedBy(const BasePanel& panel) const
{
    std::vector<Ref<BasePanel>> replaced;
    // With a page, a dialog and a prompt open, a new dialog gives the dialog alone, and a new page
    // gives prompt, dialog, page.
    std::copy_if(open_.rbegin(), open_.rend(), std::back_inserter(replaced), [&](const auto& other) {
        return panel.panelType() == PanelType::page || other->panelType() == panel.panelType();
    });
    return replaced;
}

void PanelLayer::addView(const Ref<BasePanel>& panel)
{
    if (std::find(open_.begin(), open_.end(), panel) != open_.end()) return;
    // By type, whatever addTop() did: each stands below all of a higher one.
    std::sort(open_.begin(), open_.end(), [](const auto& a, const auto& b) { return a->panelType() < b->panelType(); });
    auto above =
        std::find_if(open_.begin(), open_.end(), [&](const auto& other) { return other->panelType() > panel->panelType(); });
    // Found before the insertion into open_, which makes the iterator invalid.
    size_t index = above == open_.end() ? childCount() : size_t(indexOf(above->get()));
    open_.insert(above, panel);
    addAt(panel, index);
    panel->move((Global::WIN_WIDTH - panel->width()) / 2, (Global::WIN_HEIGHT - panel->height()) / 2);
    placeMask();
}

bool PanelLayer::closeView(BasePanel* panel)
{
    // The caller has to hold a reference, for the layer may be giving up the last one.
    if (std::erase(open_, panel) == 0) return false;
    remove(panel);
    placeMask();
    return true;
}

void PanelLayer::closeAll()
{
    EffectManager::instance().together([this] {
        // Walks a copy, since a close() may take panels out of open_.
        for (auto walk = open_; !walk.empty(); walk.pop_back()) guard("close screen", [&] { walk.back()->close(); });
    });
}

void PanelLayer::addTop(uint32_t uid)
{
    // With A asked for, [A, B, C] becomes [B, C, A].
    if (const int at = searchBasePanelIndex(uid); at >= 0) std::rotate(open_.begin() + at, open_.begin() + at + 1, open_.end());
}

int PanelLayer::searchBasePanelIndex(uint32_t uid) const
{
    auto found = std::find_if(open_.begin(), open_.end(), [uid](const auto& panel) { return panel->UID == uid; });
    return found == open_.end() ? -1 : int(found - open_.begin());
}

void PanelLayer::placeMask()
{
    // Taken out first, so that the count is of panels alone: with two, the mask goes in at 1,
    // between them.
    mask_->removeFromParent();
    if (!open_.empty()) addAt(mask_, childCount() - 1);
}

void PanelLayer::maskTapped()
{
    if (EffectManager::instance().isPlayingPanelEffect() || open_.empty()) return;
    if (Ref<BasePanel> top = open_.back(); top->isClosePanelByClickMask) top->close();
}
