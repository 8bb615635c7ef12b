#include "devkit/packer/layouts.h"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "core/names.h"
#include "devkit/Scratch.h"

namespace toolkit {
#include "devkit/golden/mail_list.h"
}

namespace {

const std::string folder = "tests/devkit/layouts";

std::string textOf(const std::string& path)
{
    std::stringstream text;
    text << std::ifstream(path).rdbuf();
    return text.str();
}

TEST(Layouts, SharedPartsAreLaidUnderWhatAScreenSays)
{
    Layouts layouts(folder);
    std::string style;
    for (const auto& layout : layouts.all()) {
        if (layout.file != "mail_list.xml") continue;
        std::stringstream out;
        layout.tree.print(out, "  ");
        style = out.str();
    }
    // Compares the whole printed tree, so the order of elements and attributes counts as well as
    // their values.
    EXPECT_EQ(style, R"(<Group name="mail_list" uid="30812" width="600" height="900">
  <Group name="mail_main">
    <List name="main_list" />
    <Button name="Btn_all" upSkin="btn_gold_n" downSkin="btn_gold_d" fontColor="0x2B3158" width="200" height="72" />
  </Group>
  <Group name="gift" width="80" height="80" x="20">
    <SkinImage name="item_base" bg="item_B_0" />
    <Text name="item_num" x="40" y="56" size="24" />
    <SkinImage name="new_mark" bg="dot_r.png" />
  </Group>
</Group>
)");
}

TEST(Layouts, AFrameFitsItselfToWhoUsesIt)
{
    // Reads the real layouts of the client here, so the checks compare sizes with one another
    // instead of with fixed numbers.
    Layouts layouts("src");
    auto box = std::ranges::find(layouts.all(), "core/alert/message_box.xml", &Layouts::Layout::file)->tree;
    EXPECT_FALSE(box.find_child_by_attribute("name", "btn_close"));       // omitted
    EXPECT_STREQ(box.first_child().attribute("name").value(), "base_M");  // renamed in its place
    EXPECT_EQ(box.first_child().attribute("height").as_int(), box.attribute("height").as_int());
    auto title = box.find_child_by_attribute("name", "text_title");
    // Holds when the title is centred: the space on its left, taken twice, and its width make up
    // the box. In a box 600 wide, a title 200 wide would have to stand at x 200.
    EXPECT_EQ(2 * title.attribute("x").as_int() + title.attribute("width").as_int(), box.attribute("width").as_int());

    auto servers = std::ranges::find(layouts.all(), "features/login/server_List.xml", &Layouts::Layout::file)->tree;
    EXPECT_STREQ(servers.last_child().attribute("name").value(), "btn_close");  // above the screen's own parts
}

TEST(Layouts, MakePanels)
{
    Layouts layouts(folder);
    // Compared character by character: a change to the generator needs the golden file made anew.
    EXPECT_EQ(layoutHeader(layouts, "mail_list.xml"), textOf("tests/devkit/golden/mail_list.h"));

    toolkit::MailListBasePanel panel;
    // The panel fills `parts` only in build(), which runs the generated bind().
    panel.build();
    EXPECT_EQ(panel.uid, 30812u);
    EXPECT_EQ(panel.parts["mailMain_BtnAll"], "mail_main.Btn_all");
}

TEST(Layouts, FieldNames)
{
    // An underscore goes and the letter after it becomes a capital. The first letter stays as it
    // is, so Btn_login gives BtnLogin and sList_title gives sListTitle.
    for (auto [name, field] : std::map<std::string, std::string>{
             {"mail_main", "mailMain"}, {"Btn_login", "BtnLogin"}, {"sList_title", "sListTitle"}, {"item6", "item6"}})
        EXPECT_EQ(fieldName(name), field);
}

TEST(Layouts, MistakesNameTheirFile)
{
    const Scratch broken;
    for (auto [layout, complaint] : std::map<std::string, std::string>{
             {R"(<Group name="a"><Buton name="b"/></Group>)", "a.xml:1: Buton \"b\" is of no known kind"},
             {R"(<Group name="a"><Group use="c" name="b"/></Group>)", "a.xml:1: Group \"b\" uses \"c\", which is not there"},
             {R"(<Group name="a"><Group use="a" name="b"/></Group>)", "a.xml:1: Group \"b\" uses itself"},
             {R"(<Group name="a" omit="b"/>)", "a.xml:1: Group \"a\" speaks of \"b\", which is not there"},
             {R"(<Group name="a"><Text/></Group>)", "a.xml:1: Text \"\" has no name"},
             {"<Group name='a'><Text name='b'/>\n<Text name='b'/></Group>", "a.xml:2: Text \"b\" has a sibling of the same name"},
             {"<ui><Group name='a'><Text name='b'/><Text name='c'/></Group>\n"
              "<Group name='d' use='a'><Text name='b' replaces='c'/></Group></ui>",
              "a.xml:2: Text \"b\" has a sibling of the same name"},
             {R"(<Text name="a"><Text name="b"/></Text>)", "a.xml:1: Text \"a\" cannot hold other elements"},
             {R"(<Group name="a">)", "a.xml:1: Start-end tags mismatch"}}) {
        // The temporary stream closes at the end of this statement, so the text is on disk before
        // Layouts reads it. Each case overwrites the same file and thus stands alone in the
        // folder.
        std::ofstream(broken.folder + "/a.xml") << layout;
        try {
            Layouts layouts(broken.folder);
            // Reached only when nothing was thrown. It notes the failure and lets the other cases
            // run.
            ADD_FAILURE() << layout;
        } catch (const std::runtime_error& error) {
            EXPECT_EQ(error.what(), complaint);
        }
    }
}

}  // namespace
