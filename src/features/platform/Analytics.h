#pragma once
#include "core/names.h"

// What the game-analytics service is told: how players get on, and what went wrong. "Config.xml" says whether there is
// such a service; until it has been read, everything waits. Reasons, currencies and kinds of items are the texts that
// the player sees.
//
//     Analytics::stage_begin(toText(stageId));
namespace Analytics {

void choose();  // "Config.xml" has been read
void init();    // each time the login screen opens

void reportError(const std::string& title, const std::string& text);  // a line of the log as well
void tell(const std::string& event, const std::vector<Value>& values = {});
inline void call(const std::vector<Value>& = {}) {}  // for what only one service can do; this one has no such thing

inline void onPause() { tell("onPause"); }
inline void onResume() { tell("onResume"); }
inline void onKillProcessOrExit() { tell("onKillProcessOrExit"); }

// The account.
inline void login(const std::string& accountId) { tell("login", {accountId}); }
inline void logout() { tell("logout"); }
inline void setGameServer(const std::string& gameServer) { tell("setGameServer", {gameServer}); }
inline void setLevel(int32_t level) { tell("setLevel", {level}); }

// Play.
inline void stage_begin(const std::string& levelId) { tell("stage_begin", {levelId}); }
inline void stage_complete(const std::string& levelId) { tell("stage_complete", {levelId}); }
inline void stage_fail(const std::string& levelId, const std::string& reason) { tell("stage_fail", {levelId, reason}); }
enum TaskType { TASK_TYPE_GuideLine = 1, TASK_TYPE_MainLine, TASK_TYPE_Daily, TASK_TYPE_Activity };
void task_begin(const std::string& taskId, int32_t type);  // not told when the type is none of these
inline void task_complete(const std::string& taskId) { tell("task_complete", {taskId}); }
inline void task_fail(const std::string& taskId, const std::string& reason) { tell("task_fail", {taskId, reason}); }
inline void onEventLabel(const std::string& eventId, const std::string& label) { tell("onEventLabel", {eventId, label}); }
inline void onEventDictionary(const std::string& eventId, const Value& map) { tell("onEventDictionary", {eventId, map}); }

// Goods and money.
inline void buy(const std::string& itemId, const std::string& itemType, double itemCnt, double vituralCurrency,
                const std::string& currencyType, const std::string& consumePoint)
{
    tell("buy", {itemId, itemType, itemCnt, vituralCurrency, currencyType, consumePoint});
}
inline void getItem(const std::string& itemId, const std::string& itemType, double itemCnt, const std::string& reason)
{
    tell("getItem", {itemId, itemType, itemCnt, reason});
}
inline void consumeItem(const std::string& itemId, const std::string& itemType, double itemCnt, const std::string& reason)
{
    tell("consumeItem", {itemId, itemType, itemCnt, reason});
}
inline void setCoinNum(double coinNum, const std::string& coinType) { tell("setCoinNum", {coinNum, coinType}); }
inline void gainCoin(const std::string& reason, const std::string& coinType, double gain, double left)
{
    tell("gainCoin", {reason, coinType, gain, left});
}
inline void lostCoin(const std::string& reason, const std::string& coinType, double lost, double left)
{
    tell("lostCoin", {reason, coinType, lost, left});
}
void paymentSuccess(const std::string& orderId, const std::string& iapId, double currencyAmount, const std::string& currencyType,
                    const std::string& paymentType);

}  // namespace Analytics
