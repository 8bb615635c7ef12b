#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

// Includes point one way: engine <- core <- features <- app, and never in a circle.

namespace {

using Includes = std::map<std::string, std::map<std::string, std::string>>;  // room, included room, by which file

Includes includes()
{
    namespace fs = std::filesystem;
    static const std::regex include("^#include \"([^\"/]+)/.*");
    Includes found;
    for (const auto& file : fs::recursive_directory_iterator("src")) {
        const std::string name = file.path().string(), room = std::next(file.path().begin(), 1)->string();
        if (!file.is_regular_file() || name == "src/app/main.cpp") continue;  // main() may also start the driver
        std::ifstream in(file.path());
        std::smatch match;
        for (std::string line; std::getline(in, line);)
            if (std::regex_match(line, match, include) && match[1] != room) found[room].emplace(match[1], name);
    }
    return found;
}

// The rooms from one that leads back to itself.
bool leadsTo(const Includes& all, const std::string& from, const std::string& to, std::set<std::string>& seen)
{
    auto rooms = all.find(from);
    if (rooms == all.end() || !seen.insert(from).second) return false;
    for (const auto& [next, file] : rooms->second)
        if (next == to || leadsTo(all, next, to, seen)) return true;
    return false;
}

}  // namespace

TEST(Rooms, IncludesPointOneWay)
{
    const Includes all = includes();
    ASSERT_TRUE(all.contains("core"));
    for (const auto& [room, included] : all) {
        for (const auto& [other, file] : included) {
            EXPECT_NE(room, "engine") << file << " includes " << other;
            EXPECT_TRUE(room != "core" || other == "engine" || other == "layouts") << file << " includes " << other;  // made from its own
            EXPECT_TRUE(other != "app" && other != "devkit") << file << " includes " << other;
            std::set<std::string> seen;
            EXPECT_FALSE(leadsTo(all, other, room, seen)) << file << " includes " << other << ", which includes " << room;
        }
    }
}
