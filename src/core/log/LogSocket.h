#pragma once
#include "core/names.h"
#include "engine/io/TcpClient.h"

// A text log somewhere else. Texts have no frame: one arrival is one text, whatever it holds.
class LogSocket : public engine::Object {
public:
    void connect(const std::string& host, const std::string& ports);  // ports are joined by ","; the first is taken
    bool connected() const { return socket_.connected(); }
    void send(const std::string& text);

    Callback<void(const std::string&)> recCallback;  // only where the client's own configuration says "debug"

protected:
    void init() override;

private:
    void greet() { send("say Hello!"); }
    void received(std::span<const uint8_t> bytes);

    engine::TcpClient socket_;
};
