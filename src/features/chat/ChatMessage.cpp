/*
 * Binds each chat message from the server to its ChatController method, with a layout where it
 * carries structures.
 */
#include "features/chat/ChatMessage.h"

#include "features/chat/ChatController.h"

DEFINE_MESSAGES(ChatGCMessage)
{
    hear(MessageType::GC_CHAT_MESSAGE, &ChatController::gc_chat_message, chatLineLayout);
    hear(MessageType::GC_CHAT_PANEL, &ChatController::gc_chat_panel);
    hear(MessageType::GC_CHAT_BLACK_LIST, &ChatController::gc_chat_black_list, contactLayout);
}
