/*
 * Reads the sources below src/ as plain text and checks how their folders depend on each other.
 * One walk over the tree fills a House with quoted includes, screen definitions, uses of panels
 * and file counts; the tests then compare rooms and their floors. Paths are relative, so the tests
 * have to start in the folder that holds src/.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

// Includes point one way: engine <- core <- model <- widgets <- features <- app. Features call each other's
// controllers, messages and screens, but what a screen consists of is its own feature's business, and no
// circle goes through headers.

namespace {

namespace fs = std::filesystem;

// "core" of "core/ui/UIConst.h", "features/mail" of "features/mail/MailListView.h".
std::string roomOf(const std::string& file) { return file.substr(0, file.find('/', file.starts_with("features/") ? 9 : 0)); }

// The floor is the place in the list: "core" gives 1, "features/mail" gives 4. A name that matches
// none gives 6, above app, so including it breaks the order.
int floorOf(const std::string& room)
{
    int floor = 0;
    for (const char* name : {"engine", "core", "model", "widgets", "features/", "app"}) {
        if (room.starts_with(name)) break;
        ++floor;
    }
    return floor;
}

struct House {
    struct Include {
        std::string by, file;  // below src/; a layout's header stands as the layout
    };
    struct PanelUse {
        std::string by, getter;
    };

    House()
    {
        std::map<std::string, std::string> layouts;
        for (const auto& entry : fs::recursive_directory_iterator("src")) {
            if (!entry.is_regular_file()) continue;
            const std::string file = entry.path().lexically_relative("src").string();
            ++filesIn[entry.path().parent_path().string()];
            if (file.ends_with(".xml"))
                layouts["layouts/" + entry.path().stem().string() + ".h"] = file;
            else if (file != "app/main.cpp")  // main() may also start the driver
                read(file);
        }
        // Waits until the walk is over, since a directory iterator has no fixed order and a layout
        // may turn up after the sources that include its header.
        for (Include& one : includes)
            if (layouts.contains(one.file)) one.file = layouts[one.file];
    }

    void read(const std::string& file)
    {
        static const std::regex panel(R"(View::(\w+)\(\)\.panel\(\))");
        std::ifstream in("src/" + file);
        std::smatch match;
        for (std::string line; std::getline(in, line);) {
            if (line.starts_with("#include \"")) includes.push_back({file, line.substr(10, line.find('"', 10) - 10)});
            if (line.starts_with("DEFINE_SCREEN(")) roomOfScreen[line.substr(14, line.find(',') - 14)] = roomOf(file);
            if (line.find(".panel()") != line.npos && std::regex_search(line, match, panel))
                panelUses.push_back({file, match[1]});
        }
    }

    // Walks the rooms depth first along the includes that headers make. seen keeps a circle from
    // being walked forever; the goal is tested before it, so it is recognised whenever it is
    // reached.
    bool headersLeadTo(const std::string& from, const std::string& to, std::set<std::string>& seen) const
    {
        if (from == to) return true;
        if (!seen.insert(from).second) return false;
        for (const std::string& next : headerIncludes(from))
            if (headersLeadTo(next, to, seen)) return true;
        return false;
    }

    const std::set<std::string>& headerIncludes(const std::string& room) const
    {
        // Worked out once per room, so includes must be complete before the first call. The
        // reference stays valid while the recursion above adds rooms, because a std::map does not
        // move its entries.
        auto [found, isNew] = roomsByHeaders_.try_emplace(room);
        if (isNew)
            for (const Include& one : includes)
                if (one.by.ends_with(".h") && roomOf(one.by) == room) found->second.insert(roomOf(one.file));
        return found->second;
    }

    std::vector<Include> includes;
    std::vector<PanelUse> panelUses;
    std::map<std::string, std::string> roomOfScreen;
    std::map<std::string, int> filesIn;

private:
    mutable std::map<std::string, std::set<std::string>> roomsByHeaders_;
};

}  // namespace

TEST(Rooms, IncludesPointOneWay)
{
    const House house;
    ASSERT_FALSE(house.includes.empty());
    for (const auto& [by, file] : house.includes) {
        const std::string from = roomOf(by), to = roomOf(file), what = by + " includes " + file;
        if (from == to) continue;
        const bool widgetReadsStore = from == "widgets" && by.ends_with(".cpp") && file.ends_with("Controller.h");
        EXPECT_TRUE(floorOf(to) <= floorOf(from) || widgetReadsStore) << what;

        const bool isPartOfAScreen = file.ends_with(".xml") || file.ends_with("Panel.h") || file.ends_with("Cell.h");
        EXPECT_FALSE(to.starts_with("features/") && isPartOfAScreen) << what;

        // The search starts at the included room and looks for the including one, so a hit means a
        // circle.
        std::set<std::string> seen;
        EXPECT_FALSE(by.ends_with(".h") && house.headersLeadTo(to, from, seen)) << what << ", whose headers lead back";
    }
}

TEST(Rooms, APanelIsItsOwnFeaturesBusiness)
{
    // Not const, because operator[] is used: a getter without a DEFINE_SCREEN yields an empty
    // room, which matches no file and so fails.
    House house;
    for (const auto& [by, getter] : house.panelUses)
        EXPECT_EQ(roomOf(by), house.roomOfScreen[getter]) << by << " uses the panel of " << getter;
}

TEST(Rooms, AFolderCanBeListedOnOneScreen)
{
    // Counts the files directly in a folder, layouts included, without those of its subfolders; 59
    // still pass.
    for (const auto& [folder, count] : House().filesIn) EXPECT_LT(count, 60) << folder;
}
