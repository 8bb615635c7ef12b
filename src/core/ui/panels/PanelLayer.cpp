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

void PanelLayer::addView(const Ref<BasePanel>& panel)
{
    if (std::find(open_.begin(), open_.end(), panel) != open_.end()) return;
    // An owner's close() may close others too, so this walks a copy and skips who has left.
    for (auto walk = open_; !walk.empty(); walk.pop_back()) {
        Ref<BasePanel> other = walk.back();
        bool replaced = panel->panelType() == PanelType::page || other->panelType() == panel->panelType();
        if (replaced && closeView(other.get())) guard("close panel", [&] { other->close(); });
    }
    // By type: each stands below all of a higher one.
    auto above =
        std::find_if(open_.begin(), open_.end(), [&](const auto& other) { return other->panelType() > panel->panelType(); });
    size_t index = above == open_.end() ? childCount() : size_t(indexOf(above->get()));
    open_.insert(above, panel);
    addAt(panel, index);
    panel->move((Global::WIN_WIDTH - panel->width()) / 2, (Global::WIN_HEIGHT - panel->height()) / 2);
    placeMask();
}

bool PanelLayer::closeView(BasePanel* panel)
{
    if (std::erase(open_, panel) == 0) return false;
    remove(panel);
    placeMask();
    return true;
}

void PanelLayer::closeAll()
{
    for (auto walk = open_; !walk.empty(); walk.pop_back()) guard("close panel", [&] { walk.back()->close(); });
}

int PanelLayer::searchBasePanelIndex(uint32_t uid) const
{
    auto found = std::find_if(open_.begin(), open_.end(), [uid](const auto& panel) { return panel->UID == uid; });
    return found == open_.end() ? -1 : int(found - open_.begin());
}

void PanelLayer::placeMask()
{
    mask_->removeFromParent();
    if (!open_.empty()) addAt(mask_, size_t(indexOf(open_.back().get())));
}

void PanelLayer::maskTapped()
{
    if (EffectManager::instance().isPlayingPanelEffect()) return;
    if (Ref<BasePanel> top = open_.back(); top->isClosePanelByClickMask) top->close();
}
