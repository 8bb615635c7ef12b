#include "core/ui/panels/PanelView.h"

namespace {

std::vector<PanelView*>& activeViews()
{
    static std::vector<PanelView*> views;
    return views;
}

}  // namespace

const Ref<BasePanel>& PanelView::basePanel()
{
    if (panel_) return panel_;
    panel_ = makePanel();
    panel_->owner = static_cast<IView*>(this);
    panel_->onShown = [this] { opened(); };
    panel_->onSettled = [this] { settled(); };
    panel_->onClosed = [this] { closed(); };
    return panel_;
}

void PanelView::show()
{
    if (active_) return;
    active_ = true;
    activeViews().push_back(this);
    request();
}

void PanelView::open()
{
    if (active_) basePanel()->show();
}

void PanelView::toggle()
{
    if (active_)
        close();
    else
        show();
}

void PanelView::close()
{
    if (!active_) return;
    active_ = false;
    std::erase(activeViews(), this);
    endDuties();
    engine::Finally hide([this] {
        if (panel_) panel_->hide();
    });
    closing();
}

void PanelView::destroy()
{
    if (!panel_) return;
    close();
    std::exchange(panel_, nullptr)->destroy();
}

void PanelView::closeAll()
{
    for (auto views = activeViews(); !views.empty(); views.pop_back()) guard("close screen", [&] { views.back()->close(); });
}

void PanelView::hear(uint32_t notification, Core::Observer observer)
{
    Core::subscribeNotification(notification, observer);
    heard_.emplace_back(notification, std::move(observer));
}

void PanelView::every(double ms, Callback<void()> callback)
{
    timers_.emplace_back(std::make_unique<engine::Timer>())->every(ms, std::move(callback));
}

void PanelView::after(double ms, Callback<void()> callback)
{
    timers_.emplace_back(std::make_unique<engine::Timer>())->once(ms, std::move(callback));
}

void PanelView::endDuties()
{
    for (auto& [notification, observer] : heard_) Core::unsubscribeNotification(notification, observer);
    heard_.clear();
    timers_.clear();
}
