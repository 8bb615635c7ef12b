#include "core/net/Data.h"
#include "features/bag/ItemMessage.h"
#include "features/login/LoginMessage.h"
#include "features/login/PlayerMessage.h"
#include "features/player/CommonMessage.h"
#include "features/secr/SecrMessage.h"

// Every feature that hears the server, one a line.
std::vector<ServerMessage> Data::serverMessages()
{
    std::vector<ServerMessage> all;
    all.push_back(CommonGCMessage());
    all.push_back(ItemGCMessage());
    all.push_back(LoginGCMessage());
    all.push_back(PlayerGCMessage());
    all.push_back(SecrGCMessage());
    return all;
}
