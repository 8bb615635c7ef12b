#pragma once
#include "core/names.h"

// The channel through which players log in: the publisher's, or the company's own accounts.
class IPlatform : public engine::Object {
public:
    virtual void startLoginGame(const std::string&, const std::string&) {}  // the login button
    virtual void login(const std::string&, const std::string&) {}           // the connection is open: say who it is
    virtual void bindUser() {}                                              // a new player
    virtual void updateUser() {}                                            // the player's company changed
    virtual void exitGame();
};

namespace Platform {

IPlatform& curPlatform();  // the one of this run
bool isPlatformLogin();    // players log in outside this program, and not by a name and a password

}  // namespace Platform
