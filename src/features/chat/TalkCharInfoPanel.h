#pragma once
#include "features/chat/ChatMsgData.h"
#include "layouts/talk_charInfo.h"

// The card of who said a line, above the chat box: to talk to that player alone, or to hear no more of them.
class TalkCharInfoPanel : public TalkCharInfoBasePanel {
public:
    Callback<void(const ChatMsgData&)> onWhisper;
    void setData(const ChatMsgData& line);

private:
    void configUI() override;

    ChatMsgData data_;
};
