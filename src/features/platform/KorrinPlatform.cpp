/*
 * Connects the game's login and payment to the publisher's SDK. start() opens the login screen and
 * initialises the SDK; its answers arrive as status events in heard(). A completed initialisation
 * leads straight to the SDK's login, and a completed login stores user id and token in the
 * PlayerController, from where login() sends them to the game server. Two flags in Platform record
 * how far this has come, and startLoginGame() chooses its next step by them.
 */
#include "features/platform/KorrinPlatform.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "engine/system/device.h"
#include "features/login/LoginMessage.h"
#include "features/login/LoginUIView.h"
#include "features/login/PlayerController.h"
#include "features/player/HumanController.h"

namespace {

constexpr char IOS_APP[] = "169", IOS_LANGUAGE[] = "en", IOS_CHANNEL[] = "2";
constexpr double BETWEEN_ORDERS_MS = 2000;

bool isIos() { return engine::device::platformCode() == std::string_view("IOS"); }

// Each step, for whoever looks for the one that fails. On iOS also while the overlay is hidden. Never the token nor the key.
template <class... Args> void logStep(const Args&... args)
{
    Log::write(isIos() ? Log::Level::error : Log::Level::debug, {"SDK", Value(args)...});
}

// Only Android's SDK has such functions; elsewhere they do nothing.
void tellRole(const char* step, decltype(PlatformAne::bindUser)& tell)
{
    const HumanController& human = Controller::human();
    logStep(step, human.id().toString16(), Resource::settings.SERVER_ID);
    tell(human.id().toString16(), human.name(), Resource::settings.SERVER_ID, Controller::player().lastLoginServerName,
         human.level());
}

}  // namespace

void KorrinPlatform::start()
{
    logStep("start");
    IPlatform::start();
    // The flag outlives the login screen, so coming back to it does not initialise the SDK a
    // second time.
    if (!Platform::isInitPlatformComplete) initSdk();
}

// On Android the SDK reads its settings itself.
void KorrinPlatform::initSdk()
{
    logStep("init");
    // The two overloads of init belong to one system each, so the branch must match the platform.
    if (isIos())
        PlatformAne::init(IOS_APP, Resource::skellanSDKXML.child("RunConfig")["appKey"], IOS_LANGUAGE, IOS_CHANNEL, true);
    else
        PlatformAne::init();
}

void KorrinPlatform::addPlatformEvent() { PlatformAne::onStatus.add({this, &KorrinPlatform::heard}); }
void KorrinPlatform::removePlatformEvent() { PlatformAne::onStatus.remove({this, &KorrinPlatform::heard}); }

void KorrinPlatform::heard(const PlatformAne::StatusEvent& event)
{
    logStep("says", event.code);
    // On iOS the event alone means success; elsewhere its level must be "1". With another level
    // nothing follows, and the login button can try again through startLoginGame().
    if (event.code == PlatformAneEvent::SDK_INIT_COMPLETE && (isIos() || event.level == "1")) {
        Platform::isInitPlatformComplete = true;
        startLoginGame("", "");
    } else if (event.code == PlatformAneEvent::SDK_LOGIN_COMPLETE) {
        loggedIn(event.level);
    } else if (event.code == PlatformAneEvent::SDK_ACCOUNT_CHANGE) {
        View::exitGame();
    }
}

void KorrinPlatform::loggedIn(const std::string& account)
{
    // Splits at the first bar: "42|ab|c" gives user "42" and token "ab|c". Without a bar it is
    // reported, and neither the stored account nor the flag changes.
    const size_t bar = account.find('|');
    if (bar == account.npos) return engine::reportError(PlatformAneEvent::SDK_LOGIN_COMPLETE, "it came without a token");
    Controller::player().userId = account.substr(0, bar);
    Controller::player().token = account.substr(bar + 1);
    logStep("logged in", Controller::player().userId);
    // Set after id and token are stored, because from here on the login button enters the game
    // with them.
    Platform::isLoginPlatform = true;
    View::login().updateBtnLoginLabel();
}

void KorrinPlatform::switchAccount()
{
    logStep("switch account");
    // Dropped before the SDK is asked, so that a tap on the login button meanwhile leads to the
    // SDK's login and not into the game with the former account.
    Platform::isLoginPlatform = false;
    View::login().updateBtnLoginLabel();
    PlatformAne::switchAccount();
}

void KorrinPlatform::startLoginGame(const std::string&, const std::string&)
{
    logStep("start game", Platform::isInitPlatformComplete, Platform::isLoginPlatform);
    // Goes by the furthest step reached: a known player enters the game, a ready SDK shows its
    // login, and otherwise initialisation is asked for again. The login info is blank because
    // login() ignores its arguments and takes id and token from the PlayerController.
    if (Platform::isLoginPlatform)
        Controller::player().setLoginInfo("", "");
    else if (Platform::isInitPlatformComplete)
        PlatformAne::login();
    else
        initSdk();
}

void KorrinPlatform::login(const std::string&, const std::string&)
{
    const PlayerController& player = Controller::player();
    logStep("login request", player.userId);
    // The channel is a constant on iOS and comes from the settings elsewhere.
    LoginCGMessage::CG_SNS_LOGIN(player.userId, player.token, isIos() ? IOS_CHANNEL : Resource::settings.SKELLAN_SDK_CHANNELID);
}

void KorrinPlatform::bindUser() { tellRole("bind user", PlatformAne::bindUser); }
void KorrinPlatform::updateUser() { tellRole("update user", PlatformAne::updateUser); }

void KorrinPlatform::pay(const std::string& productId, const std::string& productName, int32_t price)
{
    // The timer has no callback and serves purely as a lock. Taps at 0 and 1500 ms give one order,
    // as the second returns without restarting the timer; a tap at 2100 ms orders again.
    if (ordering_.running()) return;
    ordering_.once(BETWEEN_ORDERS_MS, {});
    const std::string player = Controller::human().id().toString16();
    logStep("pay", productId, Resource::settings.SERVER_ID, player);
    PlatformAne::pay(productId, productName, price, Resource::settings.SERVER_ID, player, "extra");
}
