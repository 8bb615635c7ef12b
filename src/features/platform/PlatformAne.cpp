/*
 * Turns typed calls into named calls of the native extension. Each function goes through ios(),
 * android() or either(), which check the platform and whether an extension is there; where the
 * check fails the call does nothing and yields an empty Value. Callers can thus use these
 * functions on any system without asking first. What the SDK reports later does not come back as a
 * return value: listeners get it through onStatus.
 */
#include "features/platform/PlatformAne.h"

#include <stdexcept>

#include "engine/system/device.h"
#include "features/platform/extensions.h"

namespace PlatformAne {
namespace {

bool runsOn(std::string_view platform) { return engine::device::platformCode() == platform; }

Value ios(const std::string& function, const std::vector<Value>& arguments = {})
{
    // The prefix is added here, so callers pass the short name: "login" becomes
    // "platform_function_login". A new function needs the same full name on the native side.
    return callExtension && runsOn("IOS") ? callExtension("com.orvikios.ane", "platform_function_" + function, arguments)
                                          : Value();
}

Value android(const std::string& function, const std::vector<Value>& arguments = {})
{
    // Android has an extension id of its own, but the same prefix.
    return callExtension && runsOn("AND") ? callExtension("com.orvik.ane", "platform_function_" + function, arguments) : Value();
}

Value either(const std::string& function, const std::vector<Value>& arguments = {})
{
    // Everything that is not iOS goes to android(), which checks the platform again, so on a
    // desktop nothing is called.
    return runsOn("IOS") ? ios(function, arguments) : android(function, arguments);
}

// Replaces a missing answer by a fixed text, so callers get a string in either case.
std::string answer(const Value& value, const char* withoutExtension) { return value.isNone() ? withoutExtension : value.text(); }

}  // namespace

// The form without arguments reaches Android alone and the one with five iOS alone; the wrong one
// for the system has no effect.
void init() { android("init"); }
void init(const std::string& iappId, const std::string& iappKey, const std::string& ilanguage, const std::string& channelId,
          bool isDebug)
{
    ios("init", {iappId, iappKey, ilanguage, channelId, isDebug});
}
void login() { either("login"); }
void logOut() { either("logOut"); }
void switchAccount() { either("switch_account"); }
void pay(const std::string& productId, const std::string& productName, double amount, const std::string& serverId,
         const std::string& gameUseId, const std::string& gameExtra)
{
    either("pay", {productId, productName, amount, serverId, gameUseId, gameExtra});
}
// The overloads differ by system as well: title and text go to iOS, text alone to Android.
void showAlert(const std::string& title, const std::string& info) { ios("alert", {title, info}); }

void showAlert(const std::string& info) { android("alert", {info}); }
// Called on iOS, this and updateUser() do nothing.
void bindUser(const std::string& userId, const std::string& userName, const std::string& serverId, const std::string& serverName,
              int32_t userLevel)
{
    android("bind_user", {userId, userName, serverId, serverName, userLevel});
}
void updateUser(const std::string& userId, const std::string& userName, const std::string& serverId,
                const std::string& serverName, int32_t userLevel)
{
    android("update_user", {userId, userName, serverId, serverName, userLevel});
}
void log(const std::string& info) { android("log", {info}); }
std::string getConnectionState() { return answer(android("connectivity"), "getConnectionState"); }
// Without an answer this returns the word "AvialMemory", not a number. A caller that converts it
// must allow for that, as MemoryModeManager does by accepting positive numbers only.
std::string getAvialMemory(const std::string& flag) { return answer(android("avial_memory", {flag}), "AvialMemory"); }

void vibrate(uint32_t ms)
{
    // Checked before the platform is, so zero throws on systems that would not vibrate, too.
    if (ms == 0) throw std::invalid_argument("请提供一个大于0的整数！");
    android("vibrate", {ms});
}
void vibrateCancel() { android("vibrate_cancel"); }
void statistics() { android("statistics"); }
void activity(int32_t flag) { android("activity", {flag}); }
void exit() { android("exit"); }
void installAPK(const std::string& path) { android("install_apk", {path}); }
void update(const std::string& url, const std::string& fileName, const std::string& titleName, const std::string& messageTxt,
            const std::string& nowVersion, const std::string& newVersion)
{
    android("upgrade_apk", {url, fileName, titleName, messageTxt, nowVersion, newVersion});
}
void initAndroidServer() { android("init_server"); }
// Starting and stopping share one native function; the flag tells them apart.
void startAndroidService() { android("start_server", {true}); }
void stopAndroidService() { android("start_server", {false}); }
void sendToAndroidServer(const std::string& msg) { android("send_server", {msg}); }

}  // namespace PlatformAne
