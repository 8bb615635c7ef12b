#include "core/net/Data.h"

#include "core/alert/Alert.h"
#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/net/BaseSocket.h"
#include "core/net/Stamp.h"
#include "core/res/lang.h"
#include "core/sys/SystemUtils.h"
#include "core/ui/panels/PanelView.h"
#include "engine/base/Clock.h"

namespace Data {
namespace {

BaseSocket socket;
State now = State::off;
std::string host, ports;
Callback<void()> login;
engine::Timer renewal;                      // when it begins, and then when it is given up
double givenUpAt = 0;                       // at the latest
int backLinkCnt = 0;                        // renewals since the last login that was completed
int renewalsBefore = 0;                     // those that led to it
double loginAt = 0;                         // when that was
std::vector<std::function<void()>> unsaid;  // what waits for the next one

// What the server has told the player, while no other message has followed.
struct Words {
    std::string text;
    bool isDialog = false;
    double at = 0;
} lastWords;

constexpr int mostRenewals = 3;
constexpr double mostMsToLogIn = 25000;                         // the waiting mask ends by itself after 30 seconds
constexpr double mostMsToHangUp = 3000, mostMsToLetIn = 10000;  // after its words
constexpr double leastMsRenewed = 60000;  // two devices that throw each other out are back within 30 seconds, however slow

double since(double time) { return engine::Clock::now() - time; }

// Why the server hangs up or lets nobody in, if it has said so.
std::string reason() { return now == State::inPlay && since(lastWords.at) > mostMsToHangUp ? "" : lastWords.text; }

void tryConnect()
{
    renewal.stop();
    now = State::connecting;
    socket.connect(host, ports);
}

// The player is told why, and with that goes back to the login screen.
void closeLink()
{
    const std::string why = reason();
    close();
    Alert::confirm(why.empty() ? getLang("closeLink") : why, View::exitGame);
}

void giveUpAfter(double ms) { renewal.once(std::min(ms, givenUpAt - engine::Clock::now()), closeLink); }

void reconnect()
{
    tryConnect();
    givenUpAt = engine::Clock::now() + mostMsToLogIn;
    giveUpAfter(mostMsToLogIn);
}

void renew()
{
    now = State::waiting;
    ++backLinkCnt;
    Alert::wait(getLang("closeLink_backconn") + "(" + std::to_string(backLinkCnt) + ")");
    renewal.once(1000 + 1000 * backLinkCnt, reconnect);
    notify(NotificationConst::BACK_CONNECT_LOGIN);
}

void lost()
{
    const bool wasInPlay = now == State::inPlay, isToldWhy = !reason().empty();
    Stamp::stop();
    if (wasInPlay && isToldWhy && since(loginAt) < leastMsRenewed) backLinkCnt = renewalsBefore;
    const bool isFinal = isToldWhy && lastWords.isDialog;
    if (!isToldWhy) lastWords = {};
    if ((wasInPlay || isBackLogin()) && !isFinal && backLinkCnt < mostRenewals)
        renew();
    else
        closeLink();
}

void loginComplete()
{
    now = State::inPlay;
    renewal.stop();
    loginAt = engine::Clock::now();
    renewalsBefore = std::exchange(backLinkCnt, 0);
    for (const auto& say : std::exchange(unsaid, {})) say();
    if (renewalsBefore > 0)
        engine::later([] {  // controllers have yet to hear of the login, and forget what it makes old
            if (now == State::inPlay) PanelView::refreshAll();
        });
}

void statusHandler(const std::string& type, const std::string& text)
{
    if (type == BaseSocket::CONNECT) {
        Log::info("connect server success");
        now = State::online;
        login();
    } else if (type == BaseSocket::MESSAGE) {
        if (text == std::to_string(int32_t(MessageType::GC_DIALOG_MESSAGE))) return;
        lastWords = {};
        if (isBackLogin()) giveUpAfter(mostMsToLogIn);  // the login goes on: its words refused nothing
    } else if (type == BaseSocket::CLOSE) {
        Log::info("Rev:CLOSE:" + text);
        lost();
    } else if (type == BaseSocket::PORT) {
        Log::error("BaseSocket.PORT", "serverPort:" + ports + ",serverip:" + host);
    } else if (type == BaseSocket::SENDERROR) {
        SystemUtils::reportError("BaseSocket.SENDERROR", "Net:" + type + ":" + text);
    } else if (type == BaseSocket::TRYEND) {
        now = State::off;
        SystemUtils::reportError("BaseSocket.TRYEND", "PortEnd:" + type + ":" + text);
    } else if (type == BaseSocket::IOERROR) {
        if (isBackLogin()) return closeLink();
        Alert::confirm(getLang("loginError", {type, text}));
    }
}

}  // namespace

void init()
{
    socket.msgCallBack = statusHandler;
    for (const ServerMessage& feature : serverMessages()) socket.registerDataCallBack(feature);
    Core::subscribeNotification(NotificationConst::LOGIN_COMPELETE, loginComplete);
}

void connect(const std::string& toHost, const std::string& toPorts, Callback<void()> whenOpen)
{
    if (socket.connected()) return Log::debug("==服务器已经连接==");
    host = toHost;
    ports = toPorts;
    login = std::move(whenOpen);
    lastWords = {};
    tryConnect();
}

void close()
{
    socket.close();
    renewal.stop();
    Stamp::stop();
    backLinkCnt = 0;
    unsaid.clear();
    now = State::off;
}

State state() { return now; }
bool isBackLogin() { return backLinkCnt > 0; }

void serverSaid(const std::string& text, bool isDialog)
{
    lastWords = {text, isDialog, engine::Clock::now()};
    if (isBackLogin()) giveUpAfter(mostMsToLetIn);
}

void whenInPlay(std::function<void()> say)
{
    if (isBackLogin() || socket.isEnding())
        unsaid.push_back(std::move(say));
    else
        say();
}

void sendBody(std::span<const uint8_t> bytes)
{
    socket.sendBody(bytes);
    Log::info("SendBody:" + std::to_string(bytes.size()) + " bytes");  // not the bytes, which may hold a password
}

void sendFrame(MessageType id, std::span<const uint8_t> body)
{
    Log::info(std::string("Send:") + messageName(id));
    if (id != MessageType::CG_PING) PanelView::sent();
    if (standIn) return standIn(id, body);
    socket.send(id, body);
}

}  // namespace Data
