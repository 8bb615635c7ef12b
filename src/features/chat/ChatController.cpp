/*
 * Passes chat between the server and the views. An incoming line gets its title here and goes on
 * to the talk box; an outgoing one is first offered to the console. Two flags, isAsked_ and
 * isTold_, keep the question about free sends from being repeated.
 */
#include "features/chat/ChatController.h"

#include "core/mvc/registry.h"
#include "features/chat/BlackListView.h"
#include "features/chat/ChatMessage.h"
#include "features/chat/TalkBoxView.h"
#include "features/console/TestMain.h"
#include "features/player/HumanController.h"

DEFINE_CONTROLLER(chat, ChatController)

namespace {

std::string titleOf(const ChatMsgData& line)
{
    if (line.channel != ChatConst::CHANNEL_PRIVATE) return line.name;
    return ChatController::isOwn(line) ? "我对" + line.otherName + "说:" : line.name + "对我说";
}

}  // namespace

void ChatController::init()
{
    // A new login keeps the question closed only if an answer has come; asked but not told, it is
    // opened again.
    Core::subscribeNotification(NotificationConst::LOGIN_COMPELETE, {this, [this] { isAsked_ = isTold_; }});
}

void ChatController::firstFreshCnt()
{
    // The flag is set only when the question can really go out, so a call before the player's id
    // is known doesn't use it up.
    const bool isHeard = !Controller::human().id().isZero() && !Data::isBackLogin();
    if (isHeard && !std::exchange(isAsked_, true)) ChatCGMessage::CG_CHAT_PANEL();
}

void ChatController::sendMsg(int32_t channel, const std::string& msg, Long privateID)
{
    if (!TestMain::Instance().runIfCommand(msg)) ChatCGMessage::CG_CHAT_MESSAGE(channel, msg, privateID);
}

bool ChatController::isOwn(const ChatMsgData& line) { return Long::compare(Controller::human().id(), line.id); }

void ChatController::gc_chat_message(ChatMsgData line)
{
    // The title doesn't come over the wire, and must be set before the line is moved away.
    line.nameTitle = titleOf(line);
    View::talkBox().receviceMsg(std::move(line));
}

void ChatController::gc_chat_panel(int32_t remianCnt)
{
    isTold_ = true;
    View::talkBox().gc_chat_panel(remianCnt);
}

void ChatController::gc_chat_black_list(std::vector<CompanyInfoData> blacks) { View::blackList().setData(blacks); }
