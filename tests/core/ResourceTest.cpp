/*
 * Reads the configuration, server list, texts and names that Resource holds for the whole program,
 * and shows what stands in for a missing value. The parts are static, so a later call replaces or
 * extends what an earlier one stored.
 */
#include <gtest/gtest.h>

#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"

using Resource::settings;

TEST(Resource, SettingsAreRead)
{
    Resource::setConfig(Xml::parse(R"(<root><version>1.2.3</version><debug>1.0</debug><atf>true</atf>
        <editmode>1</editmode><language> zh_CN </language></root>)"));
    EXPECT_EQ(settings.VERSION, "1.2.3");
    EXPECT_EQ(settings.SERVER_IP, "");
    EXPECT_TRUE(settings.DEBUG);      // compares as a number,
    EXPECT_FALSE(settings.isATFRes);  // the others as the text "1"
    EXPECT_TRUE(settings.isEditMode);
    // The path also shows that the blanks around the language are trimmed.
    EXPECT_EQ(URLConst::getFont(), "assets/update/zh_CN/font/");

    Resource::addServerList(
        Xml::parse(R"(<server_list><game_server name="A" port="1,2"/><game_server name="B"/></server_list>)"));
    ASSERT_EQ(Resource::serverList.size(), 2u);
    // New servers go to the front, so the first one listed ends up at the back.
    EXPECT_EQ(Resource::serverList.back().serverName, "A");
    EXPECT_EQ(Resource::serverList.back().port, "1,2");
    EXPECT_EQ(Resource::serverList.front().ip, "");
    // An empty document resets the settings instead of leaving the old ones.
    Resource::setConfig(Xml());
    EXPECT_EQ(settings.VERSION, "");
}

TEST(Resource, ALocationEndsInOneSlash)
{
    // A slash is added if it is missing, but the fallback is returned as it stands.
    for (auto [value, location] : {std::pair{"a", "a/"}, {"a/", "a/"}, {"", "else"}})
        EXPECT_EQ(Resource::getValue(value, "else"), location);
}

TEST(Resource, TextsAreFoundByKey)
{
    Resource::addlangRes(Xml::parse(R"(<root>
        <cost text="{0} of {1}, {0}"/>
        <hint text=""> <![CDATA[<b>now</b>]]> </hint>
        <empty/>
        <twice text="a"/><twice text="b"/>
    </root>)"));
    // A placeholder without a value stays in the text. An empty text attribute gives way to the
    // element's content, an entry without either yields its key, and the last of two equal keys
    // wins.
    struct {
        std::string got, expected;
    } rows[] = {
        {getLang("cost", {3, "x"}), "3 of x, 3"},
        {getLang("cost", {3}), "3 of {1}, 3"},
        {getLang("cost"), "{0} of {1}, {0}"},
        {getLang("hint"), "<b>now</b>"},
        {getLang("empty"), "empty"},
        {getLang("absent", {}, "instead"), "instead"},
        {getLang("twice"), "b"},
    };
    for (auto& row : rows) EXPECT_EQ(row.got, row.expected);

    Resource::addSingLang("twice", "once more");
    EXPECT_EQ(Resource::getLangKey("once more"), "twice");
    // Replacing a text also removes the old one from the search by text.
    EXPECT_FALSE(Resource::getLangKey("b"));

    EXPECT_EQ(Resource::getRandomName(), "");
    // With one entry in each list, the random name can only be "An" + "na".
    Resource::addNamesRes("\xEF\xBB\xBF[[\"An\"],[\"na\"]]");
    EXPECT_EQ(Resource::getRandomName(), "Anna");
}
