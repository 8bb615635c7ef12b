#include <gtest/gtest.h>

#include "TestWindow.h"
#include "core/alert/dialogs.h"
#include "core/mvc/registry.h"
#include "core/res/DecodeUtil.h"
#include "core/res/Resource.h"
#include "core/res/Style.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/ui/Screen.h"
#include "engine/Files.h"

TEST(Gallery, MessageBox)
{
    testWindow();
    const std::string content = CONTENT;
    engine::files::setRoots(content, "/tmp");
    auto read = [](const std::string& name) { return *engine::files::readText({engine::Root::app, name}); };
    const std::string lang = "assets/update/zh_CN/";
    Resource::addlayoutRes(engine::Xml::parse(read(lang + "styleSys.xml")));
    Resource::addlayoutRes(engine::Xml::parse(read(lang + "style.xml")));
    for (const std::string& name : engine::files::list({engine::Root::app, lang + "texture/1x"})) {
        if (!name.ends_with(".xml")) continue;
        std::string base = name.substr(0, name.size() - 4);
        auto texture = DecodeUtil::decodeAtf(*engine::files::read({engine::Root::app, lang + "texture/1x/" + base + ".atf"}));
        Resource::assetManager().addAtlas(texture, engine::Xml::parse(read(lang + "texture/1x/" + name)));
    }
    View::screen();
    engine::Stage::instance().colour = 0x4A5380;
    int pressed = -1;
    Alert::messageBox("邮箱", "你有 <font color='#F0625D'>2</font> 封未读邮件。你有 2 封未读邮件。你有 2 封未读邮件。你有 2 封未读邮件。", {"取消", "领取"}, [&](int index) { pressed = index; });
    runFrames(30);
    testWindow().save("/tmp/box.png");
    Alert::showText("已领取");
    runFrames(5);
    testWindow().save("/tmp/toast.png");
}
