/*
 * Answers HTTP requests from published texts, from a list made of them, or from the folder.
 * Listening accepts a connection and hands its socket to a Client, which reads one request after
 * another and gets each reply from answer(). That cuts out the name and leaves the content to
 * read(). An empty reply means that nothing is sent: so a held file keeps its asker waiting while
 * the connection stays open.
 */
#include "devkit/server/ContentServer.h"

#include <fmt/format.h>

#include <filesystem>

#include "devkit/server/Listening.h"
#include "engine/io/digest.h"

using namespace engine;

namespace {

struct Client : std::enable_shared_from_this<Client> {
    Client(Listening::Socket socket, std::function<std::string(const std::string&)> answer)
        : socket(std::move(socket)), answer(std::move(answer))
    {}

    // The handlers hold the client through self, so it lives while a read or a write is pending
    // and ends with the first error. The next read starts only after the write, for
    // asio::buffer(reply) merely points at the string, which the next answer replaces.
    void listen()
    {
        asio::async_read_until(socket, asio::dynamic_buffer(requests, 1 << 16), "\r\n\r\n",
                               [self = shared_from_this()](const auto& error, size_t size) {
                                   if (error) return;
                                   self->reply = self->answer(self->requests.substr(0, size));
                                   self->requests.erase(0, size);
                                   if (self->reply.empty()) return self->listen();
                                   asio::async_write(self->socket, asio::buffer(self->reply), [self](const auto& error, size_t) {
                                       if (!error) self->listen();
                                   });
                               });
    }

    Listening::Socket socket;
    std::function<std::string(const std::string&)> answer;
    std::string requests, reply;
};

std::string unescaped(std::string name)
{
    // The search goes on behind the decoded character, so nothing is decoded twice: "%2541"
    // becomes "%41" and stays so.
    for (size_t at = name.find('%'); at != name.npos; at = name.find('%', at + 1))
        name.replace(at, 3, 1, char(std::strtol(name.substr(at + 1, 2).c_str(), nullptr, 16)));
    return name;
}

bool isSetting(const std::string& name) { return name.find('/') == std::string::npos; }

}  // namespace

struct ContentServer::Network {
    Listening listening;
};

ContentServer::ContentServer(const std::string& folder, int port) : folder_(std::filesystem::absolute(folder).string())
{
    auto visit = [this](Listening::Socket socket) {
        std::make_shared<Client>(std::move(socket), [this](const std::string& request) { return answer(request); })->listen();
    };
    network_.reset(new Network{{port, visit}});
}
ContentServer::~ContentServer() = default;

int ContentServer::port() const { return network_->listening.port(); }
std::string ContentServer::url() const { return fmt::format("http://127.0.0.1:{}/", port()); }
void ContentServer::publish(const std::string& name, const std::string& content) { published_[name] = content; }

std::string ContentServer::answer(const std::string& request) const
{
    // "GET /serverlist.xml?t=5 HTTP/1.1"
    const size_t from = request.find('/') + 1, to = request.find_first_of(" ?", from);
    // For the request above, from is 5 and to is 19, which leaves "serverlist.xml" without its
    // query.
    const std::string name = unescaped(request.substr(from, to - from));
    if (held.contains(name)) return "";
    auto body = lost.contains(name) ? std::nullopt : read(name);
    // A missing file gets a length too, 0: the connection stays open, and the length is what tells
    // the asker where the answer ends.
    return fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\n\r\n", body ? "200 OK" : "404 Not Found", body ? body->size() : 0) +
           body.value_or("");
}

std::optional<std::string> ContentServer::read(const std::string& name) const
{
    // What is published goes before the generated list and before the folder.
    if (auto found = published_.find(name); found != published_.end()) return found->second;
    if (name == "modified.xml") return modified();
    const Path folder(Root::absolute, folder_);
    return files::readText(isSetting(name) ? folder / "assets/config" / name : folder / name);
}

std::string ContentServer::modified() const
{
    std::string list = "<files>\n";
    for (const auto& [name, content] : published_) {
        // Only names with a slash are listed: "assets/update/zh_CN/lang.xml" is,
        // "regionconfig.xml" is not.
        if (isSetting(name)) continue;
        list += fmt::format("<file url=\"{}\" md5=\"{}\" size=\"{}\"/>\n", name, md5(asBytes(content)), content.size());
    }
    return list + "</files>\n";
}
