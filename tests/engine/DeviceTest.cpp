/*
 * Checks device::openLink by putting a shell script named xdg-open first in PATH and reading from
 * a named pipe the arguments it was given, then by offering links that must be refused.
 */
#include "engine/system/device.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <fstream>

#include "devkit/Scratch.h"
#include "engine/base/log.h"

using namespace engine;

// A program stands in for the system's "xdg-open" and tells through a pipe what it was given.
TEST(Device, LinksReachTheBrowserAsOneArgumentAndOnlyFromTheWeb)
{
    const Scratch scratch;
    const std::string pipe = scratch.folder + "/pipe", browser = scratch.folder + "/xdg-open";
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    // printf repeats its format for each argument, so each one ends in a bar and a link split in
    // two would show a second bar.
    std::ofstream(browser) << "#!/bin/sh\nprintf '%s|' \"$@\" > '" << pipe << "'\n";
    std::filesystem::permissions(browser, std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    setenv("PATH", (scratch.folder + ":" + path).c_str(), 1);

    const std::string link = "https://127.0.0.1/?a=$(id)&b=';id;'\"`id`\"";
    EXPECT_TRUE(device::openLink(link));
    std::string told;
    // Opening the pipe blocks until the script opens its other end, so the test needs no wait of
    // its own.
    std::getline(std::ifstream(pipe), told);
    EXPECT_EQ(told, link + "|");

    setLog([](const std::string&) {});
    for (const char* refused :
         {"file:///etc/passwd", "javascript:alert(1)", "", "-http://a", "httpx://a", "http://a b", "http://a\nb"})
        EXPECT_FALSE(device::openLink(refused)) << refused;
    setLog(nullptr);
    setenv("PATH", path.c_str(), 1);
}
