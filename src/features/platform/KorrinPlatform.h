#pragma once
#include "engine/base/Timer.h"
#include "features/platform/Platform.h"
#include "features/platform/PlatformAne.h"

// The publisher's channel: its SDK knows the player and takes the money. It gives a user id and a token, by
// which the game server lets the player in; the token stays in memory.
class KorrinPlatform : public IPlatform {
public:
    void start() override;
    void addPlatformEvent() override;
    void removePlatformEvent() override;
    void switchAccount() override;
    void startLoginGame(const std::string&, const std::string&) override;
    void login(const std::string&, const std::string&) override;
    void bindUser() override;
    void updateUser() override;
    void pay(const std::string& productId, const std::string& productName, int32_t price) override;

private:
    void initSdk();
    void heard(const PlatformAne::StatusEvent& event);
    void loggedIn(const std::string& account);

    engine::Timer ordering_;  // a double tap orders once
};
