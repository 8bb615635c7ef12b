#include "core/net/Data.h"
#include "login/LoginMessage.h"
#include "login/PlayerMessage.h"
#include "player/CommonMessage.h"

// Every feature that hears the server.
std::vector<ServerMessage> Data::serverMessages() { return {PlayerGCMessage(), LoginGCMessage(), CommonGCMessage()}; }
