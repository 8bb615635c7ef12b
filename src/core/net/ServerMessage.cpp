/*
 * Keeps one parser for each id; a second throws, the first stays.
 */
#include "core/net/ServerMessage.h"

void ServerMessage::add(MessageType id, Parse parse)
{
    if (!cast_.emplace(id, std::move(parse)).second)
        throw std::logic_error(std::string("a second handler for ") + messageName(id));
}
