#pragma once
#include <map>

#include "core/net/ServerMessage.h"
#include "engine/base/Timer.h"
#include "engine/io/TcpClient.h"

// The one connection to the game server. It tries the server's ports, ten seconds each, writes frames
// and cuts them out of what comes, and hands each message to the function that hears it. What happens
// it tells to its owner, who decides what follows.
//
// A frame is its own length and the message's id, 16 bits each, then the body.
class BaseSocket {
public:
    // What the owner is told, with a text: the port, or the message's id.
    static constexpr char PORT[] = "link:";            // an attempt has begun
    static constexpr char TRYEND[] = "try Port End";   // no port is left
    static constexpr char CONNECT[] = "connect";       // the connection is open
    static constexpr char CLOSE[] = "close";           // an open connection was lost
    static constexpr char IOERROR[] = "ioError";       // an attempt failed
    static constexpr char MESSAGE[] = "message";       // one was handled
    static constexpr char EXCUTEERROR[] = "cmdError";  // nobody hears this one
    static constexpr char SENDERROR[] = "sendError";   // there is no connection to send by
    Callback<void(const std::string& type, const std::string& text)> msgCallBack;

    BaseSocket();
    void registerDataCallBack(const ServerMessage& feature);

    void connect(const std::string& host, const std::string& ports);  // ports are joined by ","
    void close();                                                     // ends attempts too; nothing is told
    bool connected() const { return tcp_.connected(); }
    bool isEnding() const { return tcp_.isEnding(); }
    void send(MessageType id, std::span<const uint8_t> body);
    void sendBody(std::span<const uint8_t> bytes);  // as they are, in no frame

    void socketDataHandler(std::span<const uint8_t> bytes);  // the server's bytes, in pieces of any size

private:
    void tryConnect();
    void timeoutHandler();
    void opened();
    void failed();
    void lost();
    void excute(MessageType id, Reader body);
    void infoHandler(const char* type, const std::string& text) const { msgCallBack(type, text); }

    engine::TcpClient tcp_;
    engine::Timer timeoutTimer_;
    std::string host_;
    std::vector<std::string> ports_;  // not yet tried
    std::string curPort_;
    bool trying_ = false;
    Bytes received_;  // the beginning of a frame
    int connection_ = 0;
    ServerMessage processDataHandler_;
};
