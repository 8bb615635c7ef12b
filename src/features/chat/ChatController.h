#pragma once
#include "core/mvc/IController.h"
#include "features/chat/ChatMsgData.h"
#include "model/units.h"

// Carries lines between the server and the chat box, which keeps them.
class ChatController : public IController {
public:
    void init() override;
    void destory() override { isAsked_ = isTold_ = false; }

    void firstFreshCnt();  // asks for the free sends, once for each login; again when the answer was lost
    void sendMsg(int32_t channel, const std::string& msg, Long privateID);  // "///..." is for the developer's console
    static bool isOwn(const ChatMsgData& line);

    void gc_chat_message(ChatMsgData line);
    void gc_chat_panel(int32_t remianCnt);
    void gc_chat_black_list(std::vector<CompanyInfoData> blacks);

private:
    bool isAsked_ = false, isTold_ = false;  // of the free sends
};
