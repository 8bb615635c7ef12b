/*
 * Starts the framework on the sample content and takes one probe of each kind: a language text, a
 * random name, a style, a texture, a bitmap font, a sound, the timer and a registered view. The
 * window and SystemUtils come first, then the content, which the probes read.
 */
#include <gtest/gtest.h>

#include "TestWindow.h"
#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/Style.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/sys/SystemUtils.h"
#include "core/utils/TimeManager.h"
#include "devkit/driver/SampleContent.h"
#include "devkit/paths.h"
#include "engine/base/Loop.h"
#include "engine/system/Sound.h"
#include "engine/text/fonts.h"

using namespace engine;

// The framework with the sample content, as the start of the client uses it.
TEST(Framework, RunsWithTheSampleContent)
{
    testWindow();
    SystemUtils::init();
    loadContent(paths::content());
    EXPECT_EQ(getLang("lang_99", {Resource::settings.VERSION}), "版本 " + Resource::settings.VERSION);
    EXPECT_FALSE(Resource::getRandomName().empty());
    EXPECT_EQ(Resource::getStyle("base_dialog").localName, "Group");
    EXPECT_NE(Resource::getTexture("btn_gold_n")->width(), 100);  // not the grey block
    EXPECT_TRUE(fonts::hasBitmap("tongti"));
    EXPECT_TRUE(sound::playMusic({Root::app, URLConst::getSoundPath(URLConst::SOUND_LOGIN)}, false, 0));
    sound::stopMusic();

    // The clock moves only by advance(), so three steps of 1000 give exactly three ticks, however
    // fast the test runs. The tick writes to a local variable and must be unregistered before that
    // goes out of scope.
    Clock::Manual clock;
    int ticks = 0;
    TimeManager::registerTick("test", [&] { ++ticks; });
    for (int i = 0; i < 3; ++i) clock.advance(1000), Loop::instance().step(0.03);
    TimeManager::unregister("test");
    EXPECT_EQ(ticks, 3);
    EXPECT_TRUE(View::find("mail"));
}
