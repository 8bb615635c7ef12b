#include "core/net/Data.h"

#include "core/alert/Alert.h"
#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/net/BaseSocket.h"
#include "core/net/Stamp.h"
#include "core/res/lang.h"
#include "core/sys/SystemUtils.h"
#include "core/ui/panels/PanelView.h"

namespace Data {
namespace {

BaseSocket socket;
State now = State::off;
std::string host, ports;
Callback<void()> login;
engine::Timer renewal;                      // when it begins, when it is given up, and when it has held
int backLinkCnt = 0;                        // renewals since the last login that was completed
std::vector<std::function<void()>> unsaid;  // what waits for the next one

// What the server has told the player, while no other message has followed.
struct {
    std::string text;
    bool isReason = false;  // for what follows; others are perhaps none
} lastWords;
engine::Timer silence;  // after them

// What it had said before each of the latest cuts in a row.
struct {
    std::string text;
    int times = 0;
} farewell;

constexpr int mostTimes = 3;                                    // renewals without a login, and cuts after the same words
constexpr double mostMsToLogIn = 25000;                         // the waiting mask ends by itself after 30 seconds
constexpr double mostMsToHangUp = 3000, mostMsToLetIn = 10000;  // after its words

void tryConnect()
{
    renewal.stop();
    now = State::connecting;
    socket.connect(host, ports);
}

// The player is told why, and with that goes back to the login screen.
void closeLink()
{
    std::string why = lastWords.text;
    if (!lastWords.isReason) why = getLang("closeLink") + (why.empty() ? "" : "\n" + why);
    close();
    Alert::confirm(why, View::exitGame);
}

void reconnect()
{
    tryConnect();
    renewal.once(mostMsToLogIn, closeLink);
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
    Stamp::stop();
    if (isBackLogin()) return lastWords.isReason || backLinkCnt == mostTimes ? closeLink() : renew();
    if (now != State::inPlay && lastWords.isReason) return close();  // the player still reads it, or has read it
    if (!silence.running()) lastWords = {};
    farewell = {lastWords.text, farewell.text == lastWords.text ? farewell.times + 1 : 1};
    if (!farewell.text.empty() && farewell.times == mostTimes) lastWords.isReason = true;  // two devices with one account
    return now != State::inPlay || lastWords.isReason ? closeLink() : renew();
}

void loginComplete()
{
    now = State::inPlay;
    renewal.once(2 * mostMsToLogIn, [] { farewell = {}; });  // another device would be back by then
    const bool isRenewed = std::exchange(backLinkCnt, 0) > 0;
    for (const auto& say : std::exchange(unsaid, {})) say();
    if (isRenewed)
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
        if (text != std::to_string(int32_t(MessageType::GC_DIALOG_MESSAGE))) lastWords = {};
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
    tryConnect();
}

void close()
{
    socket.close();
    renewal.stop();
    Stamp::stop();
    backLinkCnt = 0;
    lastWords = {};
    farewell = {};
    unsaid.clear();
    now = State::off;
}

State state() { return now; }
bool isBackLogin() { return backLinkCnt > 0; }

void serverSaid(const std::string& text, bool isDialog)
{
    lastWords = {text, isDialog};
    silence.once(isBackLogin() ? mostMsToLetIn : mostMsToHangUp, [] {
        if (isBackLogin() && lastWords.isReason) closeLink();  // else the login would have gone on
    });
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
