/*
 * Follows log entries to their destinations: the overlay on the stage, a remote log reached
 * through a socket, and a file on the desktop. The overlay tests write entries, run a frame and
 * read the displayed text back, so they check what a player would see. Debug switches, the
 * configuration and the overlay are shared by the whole process and are reset by the fixture.
 */
#include "core/log/Log.h"

#include <gtest/gtest.h>

#include "PackageTest.h"
#include "Peer.h"
#include "core/res/Resource.h"
#include "core/sys/SystemUtils.h"
#include "engine/display/Stage.h"
#include "engine/text/TextField.h"

using namespace engine;

namespace {

// Searches the containers depth first and knows the log by its colour. A result of null means that
// the overlay shows no log.
const TextField* lines(const Container& container)
{
    for (size_t i = 0; i < container.childCount(); ++i) {
        auto* text = dynamic_cast<const TextField*>(container.child(i));
        auto* below = dynamic_cast<const Container*>(container.child(i));
        if (below) text = lines(*below);
        if (text && text->style().color == 0x00FF00) return text;
    }
    return nullptr;
}

struct Overlay : testing::Test {
    Overlay()
    {
        setenv("TZ", "UTC", 1);
        // setenv() alone need not reach the C library's time functions; tzset() makes them read
        // the zone, so the printed time is the same on any machine.
        tzset();
        SystemUtils::init();
    }
    ~Overlay() override
    {
        Log::isDebug(false);
        Resource::settings.DEBUG = false;
        Resource::config = {};
    }
    // The same key press opens the overlay and closes it again.
    void toggle() { Stage::instance().onKey({38, false, true}); }
    std::string shown()
    {
        // Runs a frame first, so that the overlay can take in new entries before it is read.
        Loop::instance().step(0.03);
        const TextField* field = lines(Stage::instance().overlay());
        return field ? field->text() : "nothing";
    }
    bool shows(std::string_view text) { return shown().find(text) != std::string::npos; }
};

}  // namespace

TEST_F(Overlay, ShowsEachLevelWhenItIsDue)
{
    EXPECT_EQ(shown(), "nothing");
    // Debug entries made while the overlay is closed are lost, and info entries need
    // settings.DEBUG. Errors are kept and appear when it is opened.
    Log::debug("hidden debug");
    Log::info("no debug configuration");
    {
        Clock::Manual clock(0, 1583571902000);  // 7 March 2020, 9:05:02
        Log::error(1, nullptr, Value::list({2, 3}));
    }
    toggle();
    // Date and time have no leading zeros, null becomes an empty text and the list is joined with
    // commas.
    EXPECT_TRUE(shows("[ERROR 3/7/2020 9:5:2] 1,,2,3"));
    Log::debug("shown debug");
    Resource::settings.DEBUG = true;
    Log::info("debug configuration");
    EXPECT_TRUE(shows("shown debug") && shows("] debug configuration"));
    EXPECT_FALSE(shows("hidden") || shows("no debug"));
    toggle();
    EXPECT_EQ(shown(), "nothing");
}

TEST_F(Overlay, HoldsAHundredLinesAtMost)
{
    toggle();
    std::string manyLines, longLine;
    // One entry has 3000 short lines, the other is a single line that wraps. The limit has to hold
    // for lines as displayed, and the end of an entry must survive the cut.
    for (int i = 0; i < 3000; ++i) {
        manyLines += std::to_string(i) + "\n";
        longLine += "word ";
    }
    for (const std::string& entry : {manyLines, longLine, std::string("short")}) {
        Log::error(entry + "last");
        EXPECT_TRUE(shows("last"));
        EXPECT_LE(lines(Stage::instance().overlay())->lineCount(), 100);
    }
    EXPECT_TRUE(shows("word last"));

    // Each entry takes two lines, so 100 lines hold 50 of them: 49 to 98 remain and 48 is gone.
    for (int i = 1; i <= 98; ++i) Log::error("an error that takes two lines of the overlay", i);
    EXPECT_TRUE(shows("overlay,49\n") && !shows("overlay,48\n"));
    EXPECT_EQ(lines(Stage::instance().overlay())->lineCount(), 100);
}

TEST_F(Overlay, TellsWhatNothingElseCaught)
{
    // Static, so the lambda below can use it without a capture.
    static std::string reported;
    const auto before = SystemUtils::reportError;
    SystemUtils::reportError = [](const std::string& title, const std::string& text) { reported = title + "|" + text; };
    guard("frame", [] { throw std::runtime_error("broken"); });
    SystemUtils::reportError = before;
    // Compares the beginning only, because the stack that follows differs between builds.
    EXPECT_TRUE(reported.starts_with("UncaughtErrorEvent|SysError:broken (frame)\n    at ")) << reported;
    toggle();
    EXPECT_TRUE(shows("SysError:broken"));
}

TEST_F(Overlay, IsCopiedToARemoteLogWhichCommandsOnlyWhereItMay)
{
    Peer peer;
    std::string heard, commands;
    auto hears = [&](const std::string& text) {
        heard.clear();
        // Text may arrive in pieces, so it is gathered until it equals the whole expected message;
        // anything extra in front would make this fail.
        return turnUntil([&] { return (heard += peer.heard()) == text; });
    };
    auto received = [&](const std::string& text) { commands += text; };
    Log::openNet("", "1", received);
    // The port text may be a list, of which the first is used here.
    Log::openNet("127.0.0.1", std::to_string(peer.port) + ",1", received);
    EXPECT_TRUE(hears("say Hello!"));

    Log::error("not in the debug configuration");
    Resource::settings.DEBUG = true;
    Log::error("a", 1);
    // Hearing exactly "a,1" also proves that the error logged before DEBUG was set was not sent.
    EXPECT_TRUE(hears("a,1"));

    peer.answer("quit");  // the configuration was changed, but not by who wrote it
    // Fifty short waits give the command time to arrive; otherwise an empty result would prove
    // nothing.
    for (int i = 0; i < 50; ++i) {
        Loop::instance().step(0);
        usleep(200);
    }
    EXPECT_EQ(commands, "");
    // Commands need the debug entry in the configuration itself. settings.DEBUG, set above, is
    // enough for sending but not for obeying.
    Resource::config = Xml::parse("<root><debug>1</debug></root>");
    peer.answer("fps on");
    EXPECT_TRUE(turnUntil([&] { return commands == "fps on"; }));

    toggle();
    peer.hangUp();
    EXPECT_TRUE(turnUntil([&] { return shows("LogSocket:say Hello!"); }));
}

class LogFile : public PackageTest {};

TEST_F(LogFile, HoldsTheLinesOfThisRunOnTheDesktop)
{
    // The desktop folder is read from this file, with $HOME replaced. Both variables point into
    // the test's folder, so the real desktop is not touched.
    put("user-dirs.dirs", "# made by the desktop\nXDG_DESKTOP_DIR=\"$HOME/桌面\"\n");
    put("桌面/client.log", "of an earlier run");
    const std::string home = getenv("HOME") ? getenv("HOME") : "";
    setenv("HOME", (folder / "app").c_str(), 1);
    setenv("XDG_CONFIG_HOME", (folder / "app").c_str(), 1);
    Log::file("one");
    Log::file("two");
    setenv("HOME", home.c_str(), 1);
    unsetenv("XDG_CONFIG_HOME");
    // The first entry replaces the file of an earlier run, the second is appended, and both end in
    // CR LF.
    EXPECT_EQ(files::readText({Root::app, "桌面/client.log"}), "one\r\ntwo\r\n");
}
