/*
 * Runs the real packer as a separate program on a small project in a scratch folder and looks at
 * the files and the log it leaves. SetUp() writes two pictures, two language files and a layout;
 * tests change these with write() and call pack() again. read() and colour() look into the output,
 * log() gives what the last run printed. The cache lies in the scratch folder too, so each test
 * begins with an empty one.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "devkit/Scratch.h"
#include "devkit/paths.h"
#include "engine/gpu/Texture.h"

namespace fs = std::filesystem;

namespace {

class Packer : public testing::Test, Scratch {
protected:
    void SetUp() override
    {
        // Two forms of name: the atlas drops only the last extension, so these become `red` and
        // `blue.png`.
        write("content/assets/update/en/texture/1x/ui.atlas/red.svg", square("red"));
        write("content/assets/update/en/texture/1x/ui.atlas/blue.png.svg", square("blue"));
        write("content/assets/update/en/lang.xml/mail.xml", "<lang><mail text='Mail'/></lang>");
        write("content/assets/update/en/lang.xml/shop.xml", "<lang><shop text='Shop'/></lang>");
        write("src/features/mail/mail_list.xml", R"(<Group name="mail_list"><Text name="title" text="mail"/></Group>)");
    }

    static std::string square(const std::string& colour)
    {
        return R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="6"><rect width="8" height="6" fill=")" + colour +
               R"("/></svg>)";
    }
    void write(const std::string& name, const std::string& text)
    {
        fs::create_directories((root / name).parent_path());
        std::ofstream(root / name) << text;
    }
    // A file that is not there reads as an empty string, which the tests use to see that output is
    // gone.
    static std::string textOf(const fs::path& file) { return (std::ostringstream() << std::ifstream(file).rdbuf()).str(); }
    std::string read(const std::string& name) { return textOf(root / "out/assets/update/en" / name); }
    bool pack(const std::string& cache = "cache")
    {
        // The packer starts inside the scratch folder, so a relative path to it would be looked
        // for there. The cache variable is set for this one command only. The log is written anew
        // by each run, and the result is true only for exit status 0.
        const std::string command = "cd " + root.string() + " && XDG_CACHE_HOME=$PWD/" + cache + " \"" + paths::packer();
        return system((command + "\" content src ./out >log 2>&1").c_str()) == 0;
    }
    std::string log() { return textOf(root / "log"); }

    // The colour at a point of a picture of the atlas; no colour when it is not there.
    uint32_t colour(const std::string& name, int x, int y)
    {
        pugi::xml_document atlas;
        atlas.load_string(read("texture/1x/ui.xml").c_str());
        auto region = atlas.document_element().find_child_by_attribute("name", name.c_str());
        std::string file = read("texture/1x/ui.atf");
        // The picture stands between the first 8 and the last 4 bytes. A shorter file, or a
        // missing one, has none, and without this check the length below would wrap around.
        if (!region || file.size() < 12) return 0;
        auto picture = engine::Picture::decode(engine::asBytes(std::string_view(file).substr(8, file.size() - 12)));
        // The point is counted from the corner of the region, and -1 reaches the pixel left of it.
        // In an atlas 64 wide, with the region at 10, 4, the point -1, 3 is byte ((4 + 3) * 64 +
        // 10 - 1) * 4 = 1828.
        const uint8_t* pixel =
            &picture.rgba[(size_t(region.attribute("y").as_int() + y) * picture.width + region.attribute("x").as_int() + x) * 4];
        return uint32_t(pixel[0] << 24 | pixel[1] << 16 | pixel[2] << 8 | pixel[3]);
    }

    fs::path root = folder;
};

TEST_F(Packer, CompilesWhatTheClientReads)
{
    ASSERT_TRUE(pack()) << log();
    // The square is 8 wide: 0 and 7 are its outermost columns, -1 and 8 lie just outside.
    for (int x : {-1, 0, 7, 8}) {  // the edge goes on outside
        EXPECT_EQ(colour("red", x, 3), 0xFF0000FFu);
        EXPECT_EQ(colour("blue.png", x, 3), 0x0000FFFFu);
    }
    EXPECT_NE(read("lang.xml").find("Mail"), std::string::npos);
    EXPECT_NE(read("lang.xml").find("Shop"), std::string::npos);
    EXPECT_NE(read("style.xml").find("mail_list"), std::string::npos);
}

TEST_F(Packer, FollowsItsSources)
{
    ASSERT_TRUE(pack()) << log();
    auto made = fs::last_write_time(root / "out/assets/update/en/texture/1x/ui.atf");
    write("content/assets/update/en/lang.xml/shop.xml", "<lang><shop text='Store'/></lang>");
    ASSERT_TRUE(pack()) << log();
    EXPECT_NE(read("lang.xml").find("Store"), std::string::npos);
    // Only a text has changed, so the atlas must not be written again.
    EXPECT_EQ(fs::last_write_time(root / "out/assets/update/en/texture/1x/ui.atf"), made);

    fs::remove(root / "content/assets/update/en/texture/1x/ui.atlas/red.svg");
    fs::remove_all(root / "content/assets/update/en/lang.xml");
    // The layout must drop its text as well, since the key `mail` went with the language files and
    // the packer refuses unknown keys.
    write("src/features/mail/mail_list.xml", R"(<Group name="mail_list"/>)");
    ASSERT_TRUE(pack()) << log();
    EXPECT_EQ(colour("red", 0, 0), 0u);
    EXPECT_EQ(read("lang.xml"), "");
}

TEST_F(Packer, DrawsOnlyWhatItsCacheLacks)
{
    // Removes the output but not the cache, so the number after "drew" tells what the cache could
    // not supply. The red square is checked each time, as a picture from the cache has to be as
    // good as a new one.
    auto drawnAfresh = [this](const std::string& cache = "cache") {
        fs::remove_all(root / "out");
        EXPECT_TRUE(pack(cache)) << log();
        EXPECT_EQ(colour("red", 0, 0), 0xFF0000FFu);
        return log().substr(log().find("drew"));
    };
    write("content/assets/update/en/font/font.xml", "<fonts><font name='plain' size='12'/></fonts>");
    // One drawing for the atlas and one for the font. Later a new letter costs 1, because the
    // atlas still comes from the cache.
    EXPECT_EQ(drawnAfresh(), "drew 2\n");
    EXPECT_EQ(drawnAfresh(), "drew 0\n");
    write("content/assets/update/en/lang.xml/shop.xml", "<lang><shop text='Store'/></lang>");
    EXPECT_EQ(drawnAfresh(), "drew 0\n") << "the same letters";
    write("content/assets/update/en/lang.xml/shop.xml", "<lang><shop text='店'/></lang>");
    EXPECT_EQ(drawnAfresh(), "drew 1\n") << "a new letter";
    // The shell has already made `log` a file for the output, so no folder can be made there. The
    // packer has to draw everything and still succeed.
    EXPECT_EQ(drawnAfresh("log"), "drew 2\n") << "a file where the cache should be";

    // Cutting off a single byte leaves files that look almost whole, and the packer must notice
    // and draw again.
    for (const auto& entry : fs::directory_iterator(root / "cache/card-company-packer"))
        fs::resize_file(entry, entry.file_size() - 1);
    const fs::path huge = root / "cache/card-company-packer/huge";
    std::ofstream(huge).close();
    // 600 << 20 is 629145600 bytes. Resizing sets the length without writing that much data.
    fs::resize_file(huge, 600 << 20);
    EXPECT_EQ(drawnAfresh(), "drew 2\n") << "damaged entries";
    EXPECT_FALSE(fs::exists(huge));
    EXPECT_EQ(drawnAfresh(), "drew 0\n");
}

TEST_F(Packer, RefusesMistakesWithTheirLine)
{
    const std::string layout = "src/features/shop/shop.xml", code = "src/features/shop/Shop.cpp";
    const std::string texts = "content/assets/update/en/lang.xml/town.xml", system = "content/assets/update/en/langSys.xml";
    // An empty complaint marks code that must pass: a key put together with +, a string that is
    // only compared, a key with a text to fall back on, and a call inside a comment.
    const struct {
        std::string file, text, complaint;
    } rows[] = {
        {layout, "<SkinImage name='a' bg='green'/>", "bg=\"green\", which is not there"},
        {layout, "<Text name='a' text='male'/>", "male"},
        {layout, "<TabBar name='a' textGroup='mail,bag'/>", "mail,bag"},
        {layout, "<SkinText name='a' texturePre='count_'/>", "count_"},
        {layout, "<Text name='a' fontName='tonti'/>", "tonti"},
        {layout, "<ScaleImage name='a' bg='red' scale9Grid='x=1,y=1,w=2'/>", "takes a rectangle"},
        {layout, "<Text name='a' fontSize='20'/>", "has fontSize, but"},
        {layout, "<Text name='a' align='centre'/>", "takes `left`, `center`, `right`"},
        {layout, "<TabBar name='a' align='center'/>", "takes `horizontal`"},
        {layout, "<Text name='a' color='#cc2929'/>", "takes a colour"},
        {layout, "<Text name='a' x='1' x='2'/>", "has x twice"},
        {layout, "<Group name='a' uid='7'/><Group name='b' use='a'/>", "\"b\" has the uid of features/shop/shop.xml:2"},
        {texts, "<mail text='Post'/>", "mail stands in en/lang.xml/mail.xml:1 too"},
        {system, "<shop text='Store'/>", "shop stands in en/lang.xml/shop.xml:1 too"},
        {code, R"-(getLang("male", {f(1, 2), ")"}))-", "the key male"},
        {code, R"(getLang(is(a, b) ? "mail" : "shed"))", "the key shed"},
        {code, R"-(getLang("lang_" + n); getLang(a == "b" ? "mail" : "shop"); getLang("c", {}, "C");  // getLang("d"))-", ""},
    };
    for (const auto& [file, text, complaint] : rows) {
        write(file, "<ui>\n" + text + "\n</ui>");
        EXPECT_EQ(pack(), complaint.empty()) << text;
        // Otherwise the mistake would still be there for the next row.
        fs::remove(root / file);
        if (complaint.empty()) continue;
        EXPECT_NE(log().find(fs::path(file).filename().string() + ":2: "), std::string::npos) << log();
        EXPECT_NE(log().find(complaint), std::string::npos) << log();
    }
}

TEST_F(Packer, KnowsTheAttributesOfTheControlsAndOfTheDocs)
{
    // Runs without changing folder, so `docs` and `src` below are found from the root of the
    // project.
    ASSERT_EQ(system(("\"" + paths::packer() + "\" attributes >" + (root / "log").string()).c_str()), 0);
    const std::string table = log();
    EXPECT_NE(textOf("docs/layouts.md").find("\n\n" + table + "\n"), std::string::npos) << "docs/layouts.md needs:\n" << table;

    std::set<std::string> read;
    for (const auto& entry : fs::recursive_directory_iterator("src")) {
        const std::string code = entry.path().extension() == ".cpp" ? textOf(entry) : "";
        // The two ways in which the controls' code names an attribute. For style["upSkin"] the
        // search stops behind the opening quote and takes the text up to the next one, upSkin.
        for (const std::string_view before : {"(style, \"", "style[\""}) {
            for (size_t at = code.find(before); at != code.npos; at = code.find(before, at)) {
                at += before.size();
                read.insert(code.substr(at, code.find('"', at) - at));
            }
        }
    }
    // Shows that the search found something; with an empty set the loop below would pass without
    // checking anything.
    EXPECT_TRUE(read.contains("upSkin"));
    for (const std::string& attribute : read)
        EXPECT_NE(table.find("`" + attribute + "`"), std::string::npos)
            << attribute << " needs a row in devkit/packer/attributes.cpp";
}

}  // namespace
