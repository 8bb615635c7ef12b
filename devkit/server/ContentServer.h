#pragma once
#include <map>
#include <memory>
#include <set>
#include <string>

#include "engine/io/Files.h"

// The content server for development and tests: it gives out the packaged settings and files over HTTP, on
// loopback only, and whatever is published in their place.
class ContentServer {
public:
    explicit ContentServer(const std::string& folder, int port = 0);  // of the sample content; 0: a port that is free
    ~ContentServer();
    int port() const;
    std::string url() const;  // ends in "/"

    // "regionconfig.xml", "serverlist.xml", or a newer file by its place in the package, which then also
    // stands in "modified.xml".
    void publish(const std::string& name, const std::string& content);
    std::optional<std::string> read(const std::string& name) const;
    std::set<std::string> lost, held;  // answered as missing, and not at all

private:
    std::string answer(const std::string& request) const;  // empty: none
    std::string modified() const;

    std::string folder_;
    std::map<std::string, std::string> published_;
    struct Network;
    std::unique_ptr<Network> network_;
};
