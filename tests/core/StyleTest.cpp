/*
 * Layouts are parsed from XML text, handed to Resource and asked for again by dotted path, such as
 * "shape.in", and the style that comes back is compared field by field. The first test also sets
 * the global window size, which moves or enlarges elements marked with tall or wide. Layouts stay
 * in Resource between calls, so a later one with the same path replaces the earlier.
 */
#include <gtest/gtest.h>

#include "core/res/Style.h"
#include "core/sys/Global.h"

TEST(Style, AnElementSaysWhatItDoesWithMoreRoom)
{
    const int32_t width = std::exchange(Global::WIN_WIDTH, 757), height = std::exchange(Global::WIN_HEIGHT, 1422);
    // The 1422 high window has 286 to spare: grow gives 100 + 286 = 386, down moves y to 10 + 286,
    // half to 10 + 143, top to 10 - 143. In width 757 - 640 = 117 is spare, and its half, 58.5,
    // ends as 59 or 58 since places are whole numbers.
    const std::pair<std::string, Rect> rows[] = {
        {"tall='grow'", {0, 10, 640, 386}},      {"tall='down'", {0, 296, 640, 100}},  {"tall='half'", {0, 153, 640, 100}},
        {"wide='stretch'", {-59, 10, 757, 100}}, {"wide='left'", {-59, 10, 640, 100}}, {"wide='right'", {58, 10, 640, 100}},
        {"wide='center'", {59, 10, 640, 100}},   {"tall='stay'", {0, 10, 640, 100}},   {"tall='top'", {0, -133, 640, 100}},
    };
    for (const auto& [attribute, place] : rows) {
        Resource::addlayoutRes(Xml::parse("<root><ui><Group name='shape'><List name='in' y='10' width='640' height='100' " +
                                          attribute + "/></Group></ui></root>"));
        const Style& style = Resource::getStyle("shape.in");
        EXPECT_EQ((Rect{double(style.x), double(style.y), double(style.width), double(style.height)}), place) << attribute;
    }
    Global::WIN_WIDTH = width;
    Global::WIN_HEIGHT = height;
}

TEST(Style, ALayoutIsFoundByPath)
{
    Resource::addlayoutRes(Xml::parse(R"(<root><ui name="char">
        <Group name="char_base" x="-129.00055223515432" y="none" width="277" border="2">
            <style name="gone"/>
            <ScaleImage name="title_name_M" w="80.5" scale9Grid="x=20,y=20,w=231,h=29" bold="1" toggle="false"/>
            <Button name="btn_close"><Text name="text"/></Button>
        </Group>
        <Group name="damaged" rect="x=1,y=2,w=3"/>
    </ui></root>)"));

    const Style& base = Resource::getStyle("char_base");
    EXPECT_EQ(base.x, -129);
    EXPECT_EQ(base.y, 0);
    EXPECT_EQ(base.width, 277);
    EXPECT_EQ(base.localName, "Group");
    // Direct children are listed by full path; the style tag is left out, and the nested text
    // belongs to its button.
    EXPECT_EQ(base.elements, (std::vector<std::string>{"char_base.title_name_M", "char_base.btn_close"}));
    EXPECT_TRUE(base["bold"].isNone());

    Style title = Resource::getStyle("char_base.title_name_M");
    EXPECT_EQ(title["scale9Grid"], Value(Rect{20, 20, 231, 29}));
    EXPECT_EQ(title["w"], Value(80));
    EXPECT_EQ(title["bold"], Value("1"));
    EXPECT_EQ(title["toggle"], Value(false));
    title.set("bold", "0");
    EXPECT_EQ(Resource::getStyle("char_base.title_name_M")["bold"].text(), "1");  // the copy is the caller's

    EXPECT_EQ(Resource::getStyle("char_base.btn_close.text").styleName, "char_base.btn_close.text");
    EXPECT_EQ(Resource::getStyle("char_base.gone").styleName, "");
    // The rect lacks its h, which comes out when the style is asked for, not when the layout is
    // added.
    EXPECT_THROW(Resource::getStyle("damaged"), std::runtime_error);

    Resource::addlayoutRes(Xml::parse(R"(<style><ui><Group name="char_base" x="5"/></ui></style>)"));
    EXPECT_EQ(Resource::getStyle("char_base").x, 5);  // the file read last holds
    EXPECT_TRUE(Resource::getStyle("char_base").elements.empty());
}
