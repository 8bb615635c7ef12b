#pragma once
#include <deque>
#include <optional>

#include "core/ui/panels/PanelView.h"
#include "features/chat/ChatMsgData.h"

// The chat box. Open or not, it keeps the last lines of each channel, and which of them are unread.
class TalkBoxView : public PanelScreen<class TalkBoxPanel> {
public:
    void show() override { toggle(); }                     // always on the world's tab
    void chatPrivateSponsor(const ChatMsgData& toTarget);  // opens it for a private talk
    void clear() override;

    void receviceMsg(ChatMsgData line);
    void gc_chat_panel(int32_t remianCnt);

private:
    struct Channel {
        std::deque<Value> lines;  // the newest first
        bool isUnread = false;
    };

    Ref<BasePanel> makePanel() override;
    void request() override;
    void refresh() override;
    void closing() override;

    void updateChannel();
    void switchChannelTab(int32_t channel);
    void showChannel(int32_t channel);
    void showLines(int added = 0);
    void showDots();
    void showPartner();
    void sendMsg(const std::string& line);
    void choosePartner(const Notification& note);
    void showCard(const Notification& note);

    std::map<int32_t, Channel> channels_;
    std::vector<int32_t> channelList_;  // of each tab
    int32_t curChannel_ = ChatConst::CHANNEL_WORLD;
    std::optional<ChatMsgData> toTarget_;
    std::optional<int32_t> freeSends_;
    Ref<PanelView> card_;
};
