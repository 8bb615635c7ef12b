/*
 * Follows the calls that Analytics makes to the platform extension through one run of settings:
 * not read yet, a service chosen, and none chosen. A stub in place of the extension notes the
 * function names in their order.
 */
#include <gtest/gtest.h>

#include "core/res/Resource.h"
#include "features/platform/Analytics.h"
#include "features/platform/extensions.h"

// The first test of its program: once the settings are read, nothing waits any more.
TEST(Analytics, WaitsForTheSettingsAndThenTells)
{
    std::vector<std::string> calls;
    callExtension = [&](auto&, auto& function, auto&) {
        calls.push_back(function);
        return Value();
    };
    Analytics::reportError("early", "kept");
    EXPECT_TRUE(calls.empty());
    Resource::settings.ANALYTICS = "analytics";
    Analytics::choose();
    Analytics::paymentSuccess("", "", 6, "CNY", "dunvale");
    EXPECT_EQ(calls, (std::vector<std::string>{"reportError", "paymentSuccess", "upload"}));
    calls.clear();
    // Three begins make one call in the list below: two of these types are not told.
    for (int32_t type : {0, 4, 5}) Analytics::task_begin("7", type);
    Analytics::task_fail("7", "too late");
    Analytics::onEventDictionary("draw", Value::map({{"times", 10}}));
    EXPECT_EQ(calls, (std::vector<std::string>{"task_begin", "task_fail", "onEventDictionary"}));
    Resource::settings.ANALYTICS = "";
    Analytics::choose();
    Analytics::setLevel(5);
    EXPECT_EQ(calls.size(), 3u);
    // The stub refers to the local list, so it must not outlive the test.
    callExtension = nullptr;
}
