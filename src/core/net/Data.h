#pragma once
#include "core/net/ServerMessage.h"

// The connection to the game server. A connection that is lost during play is renewed behind a waiting
// mask, up to three times in a row; after that, and for everything that fails on the login screen, the
// player is told. The server's last words are the reason if they were a dialog, or if the player was thrown out by them
// three times in a row, soon after each return: so do two devices with one account. Other words may come just before an
// ordinary cut, and are only told along with it.
//
//     Data::send(MessageType::CG_MAIL_FLAG_UPDATE, mid);
namespace Data {

void init();
std::vector<ServerMessage> serverMessages();  // src/app/messages.cpp: every feature that hears

// Opens a connection by the first port that answers, and logs in; so does every renewal.
void connect(const std::string& host, const std::string& ports, Callback<void()> login);
void close();  // ends everything that is under way

enum class State { off, connecting, online, inPlay, waiting };  // waiting to renew it
State state();
bool isBackLogin();  // a lost connection is being renewed: the player stays on the screen

void serverSaid(const std::string& text, bool isDialog);  // to the player, in whatever way

// Says at once what must not be lost with a connection, or once after the login of its renewal.
void whenInPlay(std::function<void()> say);

inline std::function<void(MessageType, std::span<const uint8_t> body)> standIn;  // takes the frames in place of a server

void sendBody(std::span<const uint8_t> bytes);  // as they are, in no frame
void sendFrame(MessageType id, std::span<const uint8_t> body);
template <class... Fields> void send(MessageType id, const Fields&... fields)
{
    Writer body;
    WireWriter wire(body);
    wire(fields...);
    sendFrame(id, body.bytes());
}

}  // namespace Data
