// The server's bytes, cut into pieces as the first one says, with all that hears them behind.
#include "core/net/BaseSocket.h"
#include "core/net/Data.h"
#include "engine/base/Loop.h"

namespace {

BaseSocket& start()
{
    engine::setErrorHandler([](const std::string&, const std::string&) {});
    static BaseSocket socket;
    for (const ServerMessage& feature : Data::serverMessages()) socket.registerDataCallBack(feature);
    return socket;
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static BaseSocket& socket = start();
    if (size == 0) return 0;
    const size_t piece = *data ? *data : size;
    std::span<const uint8_t> stream(data + 1, size - 1);
    while (!stream.empty()) {
        socket.socketDataHandler(stream.first(std::min(piece, stream.size())));
        stream = stream.subspan(std::min(piece, stream.size()));
    }
    socket.close();
    engine::Loop::instance().step(0);  // or what waits for the next frame would pile up
    return 0;
}
