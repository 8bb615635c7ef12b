#pragma once
#include "core/names.h"

// The bridge to the publisher's SDK and to a few functions of the phone. Where there is no such extension, every call
// does nothing.
//
//     PlatformAne::onStatus.add({this, &KorrinPlatform::statusHandler});
//     PlatformAne::login();
namespace PlatformAne {

// The SDK answers by events.
struct StatusEvent {
    std::string code;   // one of PlatformAneEvent
    std::string level;  // what goes with it
};
inline Signal<const StatusEvent&> onStatus;

void init();  // Android, where the SDK has a file of settings
void init(const std::string& iappId, const std::string& iappKey, const std::string& ilanguage, const std::string& channelId,
          bool isDebug);  // iOS
void login();
void logOut();
void switchAccount();
void pay(const std::string& productId, const std::string& productName, double amount, const std::string& serverId,
         const std::string& gameUseId, const std::string& gameExtra);
void showAlert(const std::string& title, const std::string& info);  // iOS

// Android only.
void showAlert(const std::string& info);  // yes or no: ALERT is the answer
void bindUser(const std::string& userId, const std::string& userName, const std::string& serverId, const std::string& serverName,
              int32_t userLevel);
void updateUser(const std::string& userId, const std::string& userName, const std::string& serverId,
                const std::string& serverName, int32_t userLevel);
void log(const std::string& info);  // to the device's own log
std::string getConnectionState();   // "1" on Wi-Fi, "0" otherwise; another text when nobody knows

inline constexpr char TOTAL_MEMORY[] = "total", REMAIN_MEMORY[] = "remain";
std::string getAvialMemory(const std::string& flag = TOTAL_MEMORY);  // bytes; no number when nobody knows

void vibrate(uint32_t ms = 50);  // throws std::invalid_argument for 0
void vibrateCancel();
void statistics();
void activity(int32_t flag);
void exit();
void installAPK(const std::string& path);
void update(const std::string& url, const std::string& fileName, const std::string& titleName, const std::string& messageTxt,
            const std::string& nowVersion, const std::string& newVersion);  // fetches a newer package
void initAndroidServer();
void startAndroidService();
void stopAndroidService();
void sendToAndroidServer(const std::string& msg);

}  // namespace PlatformAne

namespace PlatformAneEvent {

inline constexpr char SDK_INIT_COMPLETE[] = "sdk_init_complete";    // "1": it is ready
inline constexpr char SDK_LOGIN_COMPLETE[] = "sdk_login_complete";  // the user's id and token, joined by "|"
inline constexpr char SDK_ACCOUNT_CHANGE[] = "sdk_account_change";
inline constexpr char ALERT[] = "alert";  // "1": yes, "0": no

}  // namespace PlatformAneEvent
