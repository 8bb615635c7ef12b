#pragma once
#include <gtest/gtest.h>

#include "Peer.h"
#include "TestWindow.h"
#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/res/Resource.h"
#include "core/res/Style.h"
#include "core/ui/controls/Text.h"
#include "core/ui/panels/Screen.h"
#include "devkit/Scratch.h"
#include "devkit/paths.h"
#include "devkit/server/DevServer.h"
#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "features/platform/Platform.h"

// Whether the player reads this: a dialog, or the text of the waiting mask.
inline bool told(const std::string& text, engine::DisplayObject* in = View::screen().prompt.get())
{
    if (auto* label = dynamic_cast<Text*>(in)) return label->text() == text;
    auto* container = dynamic_cast<engine::Container*>(in);
    for (size_t i = 0; container && i < container->childCount(); ++i)
        if (told(text, container->child(i))) return true;
    return false;
}

inline void tapBesideTheDialog()
{
    engine::Stage::instance().touch(engine::TouchPhase::began, {5, 5});
    engine::Stage::instance().touch(engine::TouchPhase::ended, {5, 5});
}

// A client and its server in one process, on a clock that only tests move.
struct Link : testing::Test, Scratch {
    Link()
    {
        engine::files::setRoots(folder, folder);
        static const bool once = start();
        EXPECT_TRUE(once);
        Resource::settings.OPERATION_COM = "dunvale";
        Resource::settings.SERVER_IP = "127.0.0.1";
        Resource::settings.SERVER_PORTS = std::to_string(server->port());
    }
    ~Link() override
    {
        tapBesideTheDialog();
        View::exitGame();
    }

    static bool start()
    {
        testWindow();
        engine::Loop::instance().activate(false);  // the link lives without frames
        for (const char* layouts : {"styleSys.xml", "style.xml"})
            Resource::addlayoutRes(engine::Xml::parse(
                *engine::files::readText({engine::Root::absolute, paths::content() + "/assets/update/zh_CN/" + layouts})));
        Data::init();
        return true;
    }

    void enter(const std::string& account = "ann", const std::string& password = "secret")
    {
        Platform::curPlatform().startLoginGame(account, password);
    }
    // Until the client has asked for the last thing that it asks after a login, and the answer is there.
    bool inPlay()
    {
        return turnUntil([this] { return server->heard.size() >= 8 && server->heard.back() == MessageType::CG_TASK_ENTER; });
    }
    bool waits(int renewal)
    {
        return turnUntil([=] { return told("closeLink_backconn(" + std::to_string(renewal) + ")"); });
    }
    bool hears(MessageType id)
    {
        return turnUntil([=, this] { return !server->heard.empty() && server->heard.back() == id; });
    }
    void enterAndBeRefused(const std::string& why)  // by words and a cut
    {
        server->delay = 1e9;
        server->heard.clear();
        enter();
        ASSERT_TRUE(hears(MessageType::CG_PLAYER_LOGIN));
        server->delay = 0;
        server->kick(why);
    }
    bool passUntil(const std::function<bool()>& reached)  // while time goes on
    {
        return turnUntil([&, turn = 0]() mutable {
            if (++turn % 20 == 0) clock.advance(1000);
            return reached();
        });
    }
    // The player reads this and no other reason, and has left the server.
    static bool leftWith(const std::string& reason)
    {
        return told(reason) && !told("closeLink") && Data::state() == Data::State::off;
    }
    // Nothing happens for so long, and then something does.
    void after(double ms, const std::function<bool()>& happened)
    {
        clock.advance(ms - 1);
        for (int turn = 0; turn < 5; ++turn) engine::Loop::instance().step(0);
        EXPECT_FALSE(happened());
        clock.advance(1);
        EXPECT_TRUE(turnUntil(happened));
    }

    static inline engine::Clock::Manual clock{0, 1.6e12};  // one for all tests, so that no timer of an earlier one falls due late
    std::unique_ptr<DevServer> server = std::make_unique<DevServer>(World("devkit/server/world"));
};
