#pragma once
#include "core/mvc/IView.h"
#include "features/chat/BroadCastView.h"
#include "features/chat/ChatBoxIcon.h"
#include "features/town/MainMiddlePanel.h"
#include "features/town/MainbottomPanel.h"
#include "features/town/MaintopPanel.h"

// What stands around the town: the top and bottom bars above all panels, the middle bar and the chat button below
// them, and the broadcasts. They are made when first asked for, and keep their dots while they are off screen.
class MainView : public IView, public Parts {
public:
    MainView();
    void show() override;
    void reposition() override;
    void close() override;
    void destroy() override;  // the next player gets new ones
    void clear() override { destroy(); }

    MainbottomPanel& mainBottomPanel() { return *built().bottom_; }
    MainMiddlePanel& mainMiddlePanel() { return *built().middle_; }
    BroadCastView& broadCastView() { return *built().broadcast_; }

private:
    MainView& built();
    std::array<Component*, 4> bars() const { return {top_.get(), bottom_.get(), middle_.get(), chat_.get()}; }
    void startPrivateTalk(const Notification& note);

    Ref<MaintopPanel> top_;
    Ref<MainbottomPanel> bottom_;
    Ref<MainMiddlePanel> middle_;
    Ref<ChatBoxIcon> chat_;
    Ref<BroadCastView> broadcast_;
};
