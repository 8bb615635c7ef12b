#pragma once
#include "core/mvc/Core.h"
#include "core/mvc/IView.h"
#include "core/ui/panels/BasePanel.h"
#include "engine/base/Timer.h"

// The base of every screen that is a panel. A screen says which panel is its own and overrides what
// happens as it opens, fills and closes; what it hears, times or waits for ends when its closing begins.
//
//     class CompanyView : public PanelScreen<CompanyPanel> {
//         void opened() override
//         {
//             hear(NotificationConst::UPDATE_HUMAN_DATA, [this] { panel().setData(); });
//             panel().setData();
//         }
//     };
//
// One that asks the server first overrides request() and calls open() with the answer. An open screen is asked to
// refresh() when that answer may no longer hold: by default it requests again, and is filled where it stands.
//
// The hooks come in the order in which they stand here, and may show, close or destroy any screen, their
// own too. A screen that is shown again while it closes calls request() at once, and opens after its closed():
// so what belongs to one showing is dropped in closing(). The way back to login destroys the panel, so its
// handlers are set in its configUI() or in opened(); what else the screen holds it drops in clear().
class PanelView : public IView {
public:
    PanelView();

    void show() override;  // does nothing while it is open or queued; without an answer so far, it asks again
    void toggle();         // closes it when it is open, else shows it; in nine screens show() does this
    void close() override;
    void destroy() override;  // closes it without a transition; the next show() makes a new panel
    engine::DisplayObject* content() override { return basePanel().get(); }

    bool isActive() const { return active_; }  // asked for and not closed since
    bool isOpen() const { return panel_ && panel_->isShown(); }
    bool isClosing() const { return panel_ && panel_->isClosing(); }  // its closed() is still to come

    // For an answer that opens it, also when nobody waits. False when the player has just left it, and asked for nothing
    // since: then it stays closed.
    bool openAnyway();
    bool wasLeft() const;  // the same look, for an answer that opens another page in its place
    static void sent();    // a message: the player may want what was left before, unless a page has sent it byItself()

    static void closeAll();        // the way back to login: destroys all, also those that still wait for an answer
    static void refreshAll();      // a lost connection has been renewed, or a new day has begun
    static void mayHaveRefused();  // the server has said something: who still waits for an answer may not get one

protected:
    bool isWaiting() const { return isWaiting_; }  // for an answer that may still come

    virtual Ref<BasePanel> makePanel() = 0;
    const Ref<BasePanel>& basePanel();

    virtual void request() { open(); }
    virtual void refresh() { request(); }
    virtual void refused() {}  // while it is open: what it has asked for may get no answer

    void open();  // for an answer that comes only to who waits, and the later ones: once it is open, this does nothing
    static void byItself(const std::function<void()>& asks);  // as in request() and refresh(): brings back no page that was left

    virtual void opened() {}   // it stands on the panel layer
    virtual void settled() {}  // its own opening transition has ended, or there is none; not when it was closed first
    virtual void inFront() {}  // again: what stood over it has closed
    virtual void closing() {}  // asked to close; what it heard and timed has just ended
    virtual void closed() {}   // nothing of it is left on the layer; comes also when it never appeared

    // All of these end when the closing begins. During a refresh they do nothing: it hears and times that already.
    void hear(uint32_t notification, Core::Observer observer);
    void every(double ms, Callback<void()> callback);
    void after(double ms, Callback<void()> callback);

private:
    bool isWanted() const { return panel_ && panel_->isWanted(); }
    void endDuties();
    void tellEnd(void (PanelView::*hook)());

    Ref<BasePanel> panel_;
    std::vector<std::pair<uint32_t, Core::Observer>> heard_;
    std::vector<std::unique_ptr<engine::Timer>> timers_;
    bool active_ = false;
    bool isWaiting_ = false;     // its request was neither answered nor refused
    double leftAt_ = -INFINITY;  // by the clock, when nothing was sent since
    bool isRefreshing_ = false;  // inside refresh()
    bool isEnding_ = false;      // inside closing() or closed()
};

// A panel that only its screen uses may stand in that screen's source: PanelScreen<class ArenaRulePanel>.
template <class Panel> class PanelScreen : public PanelView {
public:
    Panel& panel() { return static_cast<Panel&>(*basePanel()); }

protected:
    Ref<BasePanel> makePanel() override { return make<Panel>(); }
};
