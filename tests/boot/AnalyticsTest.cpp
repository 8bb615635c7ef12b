#include <gtest/gtest.h>

#include "core/res/Resource.h"
#include "features/platform/Analytics.h"
#include "features/platform/extensions.h"

// The first test of its program: once the settings are read, nothing waits any more.
TEST(Analytics, WaitsForTheSettingsAndThenTells)
{
    std::vector<std::string> calls;
    callExtension = [&](auto&, auto& function, auto&) { return calls.push_back(function), Value(); };
    Analytics::reportError("early", "kept");
    EXPECT_TRUE(calls.empty());
    Resource::settings.ANALYTICS = "analytics";
    Analytics::choose();
    Analytics::paymentSuccess("", "", 6, "CNY", "dunvale");
    EXPECT_EQ(calls, (std::vector<std::string>{"reportError", "paymentSuccess", "upload"}));
    Resource::settings.ANALYTICS = "";
    Analytics::choose();
    Analytics::setLevel(5);
    EXPECT_EQ(calls.size(), 3u);
    callExtension = nullptr;
}
