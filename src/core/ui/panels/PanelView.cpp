/*
 * Leads a screen from its request to its end, around a panel that is made on first use. show()
 * marks the view active and calls request(); open() puts the panel in the queue, unless close()
 * came first. close() ends what hear(), every() and after() began, hides the panel and calls
 * closing(); closed() follows when the panel has left the layer. Through allViews() the static
 * functions reach the living views, and isClosingAll keeps screens from opening while all are
 * closed.
 */
#include "core/ui/panels/PanelView.h"

#include "core/ui/panels/EffectManager.h"
#include "engine/base/Clock.h"

namespace {

std::vector<WeakRef<PanelView>>& allViews()
{
    static auto& views = *new std::vector<WeakRef<PanelView>>();
    return views;
}

constexpr double mostMsToAnswer = 10000;

bool isClosingAll = false;  // a screen that leads back to another as it closes opens nothing then
bool isAsking = false;      // a screen, for what it shows

}  // namespace

PanelView::PanelView()
{
    std::erase_if(allViews(), [](const auto& view) { return !view; });
    allViews().emplace_back(this);
}

const Ref<BasePanel>& PanelView::basePanel()
{
    if (panel_ && !panel_->destroyed()) return panel_;
    panel_ = makePanel();
    panel_->owner = static_cast<IView*>(this);
    panel_->onShown = {this, &PanelView::opened};
    panel_->onSettled = {this, &PanelView::settled};
    panel_->onFront = {this, &PanelView::inFront};
    panel_->onClosed = {this, [this] { tellEnd(&PanelView::closed); }};
    return panel_;
}

void PanelView::show()
{
    if (isWanted() || isClosingAll) return;
    if (std::exchange(active_, true)) endDuties();  // those of the request that got no answer
    isWaiting_ = true;
    // finishClosing() leaves the lists alone when the panel is queued again, so they go back to
    // their start here, before request() can fill them.
    if (isClosing()) panel_->scrollToBeginning();  // it is filled before its closing ends
    byItself([this] { request(); });
}

void PanelView::open()
{
    isWaiting_ = false;
    // An answer that comes after close() finds active_ false and opens nothing.
    if (active_) basePanel()->show();
}

bool PanelView::openAnyway()
{
    if (isClosingAll || wasLeft()) return false;
    if (!std::exchange(active_, true) && isClosing()) panel_->scrollToBeginning();
    open();
    return active_;
}

// For a screen left at 50000, openAnyway() turns away an answer at 57000 but not one at 61000.
// sent() ends this sooner: with leftAt_ at minus infinity the difference is infinite.
bool PanelView::wasLeft() const { return !active_ && engine::Clock::now() - leftAt_ < mostMsToAnswer; }

void PanelView::sent()
{
    if (isAsking) return;
    for (const WeakRef<PanelView>& view : allViews())
        if (view) view->leftAt_ = -INFINITY;
}

void PanelView::byItself(const std::function<void()>& asks)
{
    const engine::Finally done([before = std::exchange(isAsking, true)] { isAsking = before; });
    asks();
}

void PanelView::toggle()
{
    if (isOpen())
        close();
    else
        PanelView::show();
}

void PanelView::close()
{
    // A second call, even from one of the hooks below, ends here.
    if (!std::exchange(active_, false)) return;
    isWaiting_ = false;
    leftAt_ = engine::Clock::now();
    EffectManager::instance().together([this] {
        endDuties();
        if (panel_) panel_->hide();
        // Read before closing() can change it. A panel that never reached the layer sends no
        // onClosed, so closed() is called here instead.
        const bool isOnLayer = isClosing();
        tellEnd(&PanelView::closing);
        if (!isOnLayer) tellEnd(&PanelView::closed);
    });
}

void PanelView::destroy()
{
    EffectManager::instance().together([this] {
        if (!isEnding_) close();  // else that showing is over already, and a later one must stay
        if (panel_) EffectManager::instance().takeOff(*panel_);
        // The closed() hook that takeOff() leads to may itself have destroyed the panel.
        if (!panel_) return;
        const bool isAskedAgain = isWanted();
        const Ref<BasePanel> old = std::exchange(panel_, nullptr);
        // Otherwise the old panel's destroy() could close the view that has just been asked for
        // again.
        old->owner = {};
        old->destroy();
        engine::later([old] {});  // one of its own functions may be running
        if (isAskedAgain) open();
    });
}

void PanelView::closeAll()
{
    const bool before = std::exchange(isClosingAll, true);
    EffectManager::instance().together([] {
        // Walks a copy, since a closing view may make or free others. The newest goes first.
        for (auto views = allViews(); !views.empty(); views.pop_back())
            if (views.back() && views.back()->active_) guard("close screen", [&] { views.back()->close(); });
        for (auto views = allViews(); !views.empty(); views.pop_back())
            if (views.back()) guard("close screen", [&] { views.back()->destroy(); });
    });
    sent();  // the next player has left nothing
    isClosingAll = before;
}

void PanelView::refreshAll()
{
    for (const WeakRef<PanelView>& view : std::vector(allViews())) {
        if (!view) continue;
        // While this is set, hear(), every() and after() do nothing: those of the showing still
        // run, and would be doubled.
        view->isRefreshing_ = view->active_ && view->isWanted();
        if (view->isRefreshing_)
            guard("refresh screen", [&] { byItself([&] { view->refresh(); }); });
        else if (view->isWaiting_)
            guard("refresh screen", [&] { view->PanelView::show(); });
        view->isRefreshing_ = false;
    }
}

void PanelView::mayHaveRefused()
{
    for (const WeakRef<PanelView>& view : std::vector(allViews())) {
        if (!view) continue;
        // No answer is waited for any more, so refreshAll() will not request this screen again.
        view->isWaiting_ = false;
        if (view->isOpen()) view->refused();
    }
}

void PanelView::tellEnd(void (PanelView::*hook)())
{
    const bool before = std::exchange(isEnding_, true);
    guard("close screen", [&] { (this->*hook)(); });
    isEnding_ = before;
}

void PanelView::hear(uint32_t notification, Core::Observer observer)
{
    if (isRefreshing_) return;
    Core::subscribeNotification(notification, observer);
    // Keeps the pair that was subscribed, because endDuties() needs both to unsubscribe it.
    heard_.emplace_back(notification, std::move(observer));
}

void PanelView::every(double ms, Callback<void()> callback)
{
    if (!isRefreshing_) timers_.emplace_back(std::make_unique<engine::Timer>())->every(ms, std::move(callback));
}

void PanelView::after(double ms, Callback<void()> callback)
{
    if (!isRefreshing_) timers_.emplace_back(std::make_unique<engine::Timer>())->once(ms, std::move(callback));
}

void PanelView::endDuties()
{
    for (auto& [notification, observer] : heard_) Core::unsubscribeNotification(notification, observer);
    heard_.clear();
    timers_.clear();
}
