/*
 * Checks which extension, function and arguments PlatformAne calls reach under each simulated
 * system. A stub writes a call down as one line, with the arguments as a JSON list, so a changed
 * name or a swapped argument shows up as a different text.
 */
#include <gtest/gtest.h>

#include "engine/io/json.h"
#include "engine/system/device.h"
#include "features/platform/PlatformAne.h"
#include "features/platform/extensions.h"

// The other side of the bridge is not compiled with this one: names and orders of arguments are all that joins them.
TEST(Bridge, CallsReachTheExtensionOfTheirSystem)
{
    using namespace PlatformAne;
    // An empty last value means that the system has no such call: installAPK does nothing under
    // IOS.
    struct {
        const char* platform;
        void (*call)();
        const char* heard;
    } rows[] = {
        {"AND", [] { installAPK("a.apk"); }, R"(com.orvik.ane platform_function_install_apk ["a.apk"])"},
        {"AND", [] { update("url", "file", "title", "text", "1", "2"); },
         R"(com.orvik.ane platform_function_upgrade_apk ["url","file","title","text","1","2"])"},
        {"AND", stopAndroidService, "com.orvik.ane platform_function_start_server [false]"},
        {"IOS", logOut, "com.orvikios.ane platform_function_logOut []"},
        {"IOS", [] { installAPK("a.apk"); }, ""},
        {"LNX", logOut, ""},
    };
    for (auto& row : rows) {
        // Fresh for each row, so a call that reaches no extension leaves it empty.
        std::string heard;
        callExtension = [&](const std::string& extension, const std::string& function, const std::vector<Value>& arguments) {
            heard = extension + " " + function + " ";
            engine::writeJson(heard, Value::list(arguments));
            return Value();
        };
        engine::device::simulate(row.platform);
        row.call();
        EXPECT_EQ(heard, row.heard);
    }
    callExtension = nullptr;
    // Zero is refused with an exception, here with LNX still simulated and no extension set.
    EXPECT_THROW(vibrate(0), std::invalid_argument);
}
