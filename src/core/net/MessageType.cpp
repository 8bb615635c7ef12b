/*
 * Finds a message's name by a switch made from the same list as the enum.
 */
#include "core/net/MessageType.h"

const char* messageName(MessageType id)
{
    switch (id) {
// Two rows with one id would not compile: their case labels would clash.
#define MESSAGE(name, id)                                                                                                        \
    case MessageType::name:                                                                                                      \
        return #name;
#include "core/net/messages.def"
#undef MESSAGE
    }
    return "";
}
