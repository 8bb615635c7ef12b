#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

// Includes point one way: engine <- core <- features <- app. Features call each other's controllers,
// messages and screens, but what a screen consists of is its own feature's business, and no circle goes
// through headers.

namespace {

struct Include {
    std::string room, file, by;
    bool inHeader;
};

std::vector<Include> includes()
{
    namespace fs = std::filesystem;
    static const std::regex include("^#include \"([^\"/]+)/([^\"]+)\".*");
    std::vector<Include> found;
    for (const auto& file : fs::recursive_directory_iterator("src")) {
        if (!file.is_regular_file() || file.path() == "src/app/main.cpp") continue;  // main() may also start the driver
        std::ifstream in(file.path());
        std::smatch match;
        for (std::string line; std::getline(in, line);)
            if (std::regex_match(line, match, include))
                found.push_back({match[1], match[2], file.path().string(), file.path().extension() == ".h"});
    }
    return found;
}

std::string roomOf(const Include& include) { return include.by.substr(4, include.by.find('/', 4) - 4); }

bool headersLeadTo(const std::vector<Include>& all, const std::string& from, const std::string& to, std::set<std::string>& seen)
{
    if (from == to) return true;
    if (!seen.insert(from).second) return false;
    for (const Include& one : all)
        if (one.inHeader && roomOf(one) == from && headersLeadTo(all, one.room, to, seen)) return true;
    return false;
}

}  // namespace

TEST(Rooms, IncludesPointOneWay)
{
    const std::vector<Include> all = includes();
    ASSERT_FALSE(all.empty());
    // What is made of a room's own layouts lies in "layouts".
    static const std::regex partOfAScreen("(Bc[A-Z].*|.*(Panel|Cell))\\.h");
    for (const Include& one : all) {
        const std::string room = roomOf(one), what = one.by + " includes " + one.room + "/" + one.file;
        if (one.room == room) continue;
        EXPECT_NE(room, "engine") << what;
        EXPECT_TRUE(room != "core" || one.room == "engine" || one.room == "layouts") << what;
        EXPECT_TRUE(one.room != "app" && one.room != "devkit") << what;
        EXPECT_TRUE(one.room == "core" || !std::regex_match(one.file, partOfAScreen)) << what;
        std::set<std::string> seen;
        EXPECT_FALSE(one.inHeader && headersLeadTo(all, one.room, room, seen)) << what << ", whose headers lead back";
    }
}
