#include <gtest/gtest.h>

#include "TestWindow.h"
#include "core/load/FileList.h"
#include "core/mvc/registry.h"
#include "core/res/DecodeUtil.h"
#include "core/res/FontManager.h"
#include "core/res/Resource.h"
#include "core/res/Style.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/sys/SystemUtils.h"
#include "core/utils/TimeManager.h"
#include "engine/Loop.h"
#include "engine/Sound.h"
#include "engine/fonts.h"

using namespace engine;

// The framework with the sample content, as the start of the client uses it.
TEST(Framework, RunsWithTheSampleContent)
{
    files::setRoots(CONTENT, testing::TempDir());
    testWindow();
    SystemUtils::init();
    auto list = make<FileList>();
    auto load = [&](std::vector<std::string> files, const FileItem::Report& read) {
        bool isDone = false;
        list->fileList(std::move(files));
        list->addCallBack(read, [&] { isDone = true; });
        list->load();
        for (int i = 0; i < 500 && !isDone; ++i) Loop::instance().step(0.03);
        EXPECT_TRUE(isDone);
    };

    load({URLConst::getLocalConfig()}, [](FileItem& file) { Resource::setConfig(file.xml); });
    load(URLConst::getResList(), [](FileItem& file) {
        if (file.fileName.starts_with("lang")) Resource::addlangRes(file.xml);
        if (file.fileName.starts_with("style")) Resource::addlayoutRes(file.xml);
        if (file.fileName == "names") Resource::addNamesRes(asText(file.bytes));
    });
    EXPECT_EQ(getLang("lang_99", {Resource::settings.VERSION}), "版本 " + Resource::settings.VERSION);
    EXPECT_FALSE(Resource::getRandomName().empty());
    EXPECT_EQ(Resource::getStyle("base_dialog").localName, "Group");

    Xml atlas;
    std::string skin = URLConst::getTexture() + "skin";
    load({skin + ".xml"}, [&](FileItem& file) { atlas = file.xml; });
    load({skin + ".atf"}, [&](FileItem& file) { Resource::assetManager().addAtlas(DecodeUtil::decodeData(file), atlas); });
    EXPECT_NE(Resource::getTexture("btn_gold_n")->width(), 100);  // not the grey block

    bool hasFonts = false;
    FontManager::loadFont([&] { hasFonts = true; });
    for (int i = 0; i < 500 && !hasFonts; ++i) Loop::instance().step(0.03);
    EXPECT_TRUE(fonts::hasBitmap("tongti"));
    EXPECT_TRUE(sound::playMusic({Root::app, URLConst::getSoundPath(URLConst::SOUND_LOGIN)}, false, 0));
    sound::stopMusic();

    Clock::Manual clock;
    int ticks = 0;
    TimeManager::registerTick("test", [&] { ++ticks; });
    for (int i = 0; i < 3; ++i) clock.advance(1000), Loop::instance().step(0.03);
    TimeManager::unregister("test");
    EXPECT_EQ(ticks, 3);
    EXPECT_TRUE(View::find("mail"));
}
