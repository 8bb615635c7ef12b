/*
 * Makes, places and removes the bars around the town as one set. Every way in goes through
 * built(), so a bar can be asked for before the first show(). close() only takes the set off the
 * screen, while destroy() also gives it up, and the next call to built() makes another.
 */
#include "features/town/MainView.h"

#include "core/mvc/registry.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"
#include "features/chat/TalkBoxView.h"

DEFINE_SCREEN(mainView, MainView)

namespace {
constexpr double CHAT_BUTTON_MARGIN = 20;
}

MainView::MainView()
{
    part("mainBottomPanel", [this](const Value&) { return &mainBottomPanel(); });
    part("mainMiddlePanel", [this](const Value&) { return &mainMiddlePanel(); });
}

MainView& MainView::built()
{
    // broadcast_ is made last and stands for all five: while it is set, the others are too.
    if (broadcast_) return *this;
    top_ = make<MaintopPanel>();
    bottom_ = make<MainbottomPanel>();
    middle_ = make<MainMiddlePanel>();
    chat_ = make<ChatBoxIcon>();
    broadcast_ = make<BroadCastView>();
    return *this;
}

void MainView::show()
{
    // The top bar's parent tells whether the set is on screen, so a second show() does not add it
    // again.
    if (!built().top_->parent()) {
        Screen& screen = View::screen();
        screen.topLayer->add(top_);
        screen.topLayer->add(bottom_);
        screen.ui->add(middle_);
        screen.ui->add(chat_);
    }
    reposition();
    broadcast_->show();
    Core::subscribeNotification(NotificationConst::CHAT_PRIVATE_SPONSOR, {this, &MainView::startPrivateTalk});
}

void MainView::reposition()
{
    built();
    // The order matters: the middle bar hangs from the top one, and the chat button from the
    // middle one.
    top_->move((Global::WIN_WIDTH - top_->width()) / 2, 0);
    bottom_->move((Global::WIN_WIDTH - bottom_->width()) / 2, Global::WIN_HEIGHT - bottom_->height());
    middle_->move(top_->x(), top_->height());
    chat_->move(middle_->x() + CHAT_BUTTON_MARGIN, middle_->y() + middle_->height() + CHAT_BUTTON_MARGIN);
    if (engine::DisplayObject* board = broadcast_->content()) board->y(0);
}

void MainView::close()
{
    // Closing what was never made must not make it.
    if (!broadcast_) return;
    for (Component* bar : bars()) bar->removeFromParent();
    broadcast_->close();
}

void MainView::destroy()
{
    if (!broadcast_) return;
    close();
    for (Component* bar : bars()) bar->destroy();
    // broadcast_ is emptied before its object is destroyed, so that built() starts over.
    std::exchange(broadcast_, nullptr)->destroy();
}

void MainView::startPrivateTalk(const Notification& note) { View::talkBox().chatPrivateSponsor(note.body.as<ChatMsgData>()); }
