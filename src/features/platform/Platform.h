#pragma once
#include "core/names.h"

// The channel through which players log in and pay: the publisher's SDK, or an account of the game's own.
// The functions stand in the order in which a login goes through them.
class IPlatform : public engine::Object {
public:
    virtual void start();               // opens the login screen
    virtual void addPlatformEvent() {}  // the login screen is open: hear the SDK
    virtual void removePlatformEvent() {}
    virtual void switchAccount() {}
    virtual void startLoginGame(const std::string&, const std::string&) {}  // the login button, with account and password
    virtual void login(const std::string&, const std::string&) {}           // the connection is open: say who it is
    virtual void bindUser() {}                                              // a new player
    virtual void updateUser() {}                                            // the player's company was told
    virtual void pay(const std::string&, const std::string&, int32_t) {}    // a product's id, name and price
    virtual std::string currencyType() const { return "CNY"; }
    virtual void exitGame();  // the player leaves the game for the login screen

    virtual void call(int32_t /*type*/, const std::vector<Value>& = {}) {}  // for what only one channel can do
};

namespace PlatformConst {
inline constexpr char KORRIN[] = "korrin", DUNVALE[] = "dunvale";  // the publisher, and the game's own accounts
}

namespace Platform {

IPlatform& curPlatform();  // the one of this run
bool isPlatformLogin();    // players log in outside this program, and not by a name and a password

inline bool isLoginPlatform = false;         // the player is known to the channel: the login button enters the game
inline bool isInitPlatformComplete = false;  // the SDK is ready

}  // namespace Platform
