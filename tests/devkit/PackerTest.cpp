#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <pugixml.hpp>
#include <sstream>

#include "devkit/paths.h"
#include "engine/gpu/Texture.h"

namespace fs = std::filesystem;

namespace {

class Packer : public testing::Test {
protected:
    void SetUp() override
    {
        write("content/assets/update/en/texture/1x/ui.atlas/red.svg", square("red"));
        write("content/assets/update/en/texture/1x/ui.atlas/blue.png.svg", square("blue"));
        write("content/assets/update/en/lang.xml/mail.xml", "<lang><mail text='Mail'/></lang>");
        write("content/assets/update/en/lang.xml/shop.xml", "<lang><shop text='Shop'/></lang>");
        write("src/features/mail/mail_list.xml", R"(<Group name="mail_list"><Text name="title" text="mail"/></Group>)");
    }
    void TearDown() override { fs::remove_all(root); }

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
    std::string read(const std::string& name)
    {
        std::stringstream text;
        text << std::ifstream(root / "out/assets/update/en" / name).rdbuf();
        return text.str();
    }
    bool pack(const std::string& cache = "cache")
    {
        const std::string command = "cd " + root.string() + " && XDG_CACHE_HOME=$PWD/" + cache + " " + paths::packer();
        return system((command + " content src ./out >log 2>&1").c_str()) == 0;
    }
    std::string log()
    {
        std::stringstream text;
        text << std::ifstream(root / "log").rdbuf();
        return text.str();
    }

    // The colour at a point of a picture of the atlas; no colour when it is not there.
    uint32_t colour(const std::string& name, int x, int y)
    {
        pugi::xml_document atlas;
        atlas.load_string(read("texture/1x/ui.xml").c_str());
        auto region = atlas.document_element().find_child_by_attribute("name", name.c_str());
        std::string file = read("texture/1x/ui.atf");
        if (!region || file.size() < 12) return 0;
        auto picture = engine::Picture::decode(engine::asBytes(std::string_view(file).substr(8, file.size() - 12)));
        const uint8_t* pixel =
            &picture.rgba[(size_t(region.attribute("y").as_int() + y) * picture.width + region.attribute("x").as_int() + x) * 4];
        return uint32_t(pixel[0] << 24 | pixel[1] << 16 | pixel[2] << 8 | pixel[3]);
    }

    fs::path root = fs::temp_directory_path() / ("packer" + std::to_string(getpid()));
};

TEST_F(Packer, CompilesWhatTheClientReads)
{
    ASSERT_TRUE(pack()) << log();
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
    EXPECT_EQ(fs::last_write_time(root / "out/assets/update/en/texture/1x/ui.atf"), made);

    fs::remove(root / "content/assets/update/en/texture/1x/ui.atlas/red.svg");
    fs::remove_all(root / "content/assets/update/en/lang.xml");
    write("src/features/mail/mail_list.xml", R"(<Group name="mail_list"/>)");
    ASSERT_TRUE(pack()) << log();
    EXPECT_EQ(colour("red", 0, 0), 0u);
    EXPECT_EQ(read("lang.xml"), "");
}

TEST_F(Packer, DrawsOnlyWhatItsCacheLacks)
{
    auto drawnAfresh = [this](const std::string& cache = "cache") {
        fs::remove_all(root / "out");
        EXPECT_TRUE(pack(cache)) << log();
        EXPECT_EQ(colour("red", 0, 0), 0xFF0000FFu);
        return log().substr(log().find("drew"));
    };
    write("content/assets/update/en/font/font.xml", "<fonts><font name='plain' size='12'/></fonts>");
    EXPECT_EQ(drawnAfresh(), "drew 2\n");
    EXPECT_EQ(drawnAfresh(), "drew 0\n");
    write("content/assets/update/en/lang.xml/shop.xml", "<lang><shop text='Store'/></lang>");
    EXPECT_EQ(drawnAfresh(), "drew 0\n") << "the same letters";
    write("content/assets/update/en/lang.xml/shop.xml", "<lang><shop text='店'/></lang>");
    EXPECT_EQ(drawnAfresh(), "drew 1\n") << "a new letter";
    EXPECT_EQ(drawnAfresh("log"), "drew 2\n") << "a file where the cache should be";

    for (const auto& entry : fs::directory_iterator(root / "cache/card-company-packer"))
        fs::resize_file(entry, entry.file_size() - 1);
    const fs::path huge = root / "cache/card-company-packer/huge";
    std::ofstream(huge).close();
    fs::resize_file(huge, 600 << 20);
    EXPECT_EQ(drawnAfresh(), "drew 2\n") << "damaged entries";
    EXPECT_FALSE(fs::exists(huge));
    EXPECT_EQ(drawnAfresh(), "drew 0\n");
}

TEST_F(Packer, RefusesLayoutsThatNameWhatIsNotThere)
{
    for (std::string mistake :
         {R"(<SkinImage name="a" bg="green"/>)", R"(<Text name="a" text="male"/>)", R"(<TabBar name="a" textGroup="mail,bag"/>)",
          R"(<ScaleImage name="a" bg="red" scale9Grid="x=1,y=1,w=2"/>)", R"(<SkinText name="a" texturePre="count_"/>)"}) {
        write("src/features/mail/mail_list.xml", "<Group name=\"mail_list\">" + mistake + "</Group>");
        EXPECT_FALSE(pack()) << mistake;
        EXPECT_NE(log().find("mail/mail_list.xml: "), std::string::npos) << log();
    }
}

}  // namespace
