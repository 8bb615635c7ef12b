/*
 * Decides from platform, memory and region configuration whether a phone runs in low memory mode,
 * and what that costs. The rows show that "AND", a small memory and memory_mode "min" must come
 * together: 953.67 MB is low, 1024 MB is not. Low mode also overrules play_cutin 1.
 */
#include <gtest/gtest.h>

#include "core/figure/CardManager.h"
#include "core/res/Resource.h"
#include "devkit/phone/Phone.h"
#include "engine/system/device.h"
#include "features/platform/MemoryModeManager.h"
#include "features/platform/extensions.h"

TEST(MemoryMode, SwitchesCostlyPresentationOff)
{
    struct {
        const char* platform;
        double megabytes;
        const char* region;
        bool low, cards, cutins;
    } rows[] = {
        {"AND", 1024, "<c><memory_mode>min</memory_mode></c>", false, true, true},
        {"AND", 953.67, "<c><memory_mode>min</memory_mode><play_cutin>1</play_cutin></c>", true, false, false},
        {"AND", 953.67, "<c><memory_mode>max</memory_mode></c>", false, true, true},
        {"IOS", 512, "<c><memory_mode>min</memory_mode><play_cutin>0</play_cutin></c>", false, true, false},
    };
    for (auto& row : rows) {
        engine::device::simulate(row.platform);
        // Platform, memory and region configuration must be in place before init(), whose results
        // the expectations read.
        Phone{.memory = row.megabytes}.start();
        Resource::addRegionconfig(Xml::parse(row.region));
        MemoryModeManager::init();
        EXPECT_EQ(MemoryModeManager::isLowMemoryMode(), row.low) << row.region;
        EXPECT_EQ(CardManager::keepsArt(), row.cards) << row.region;
        EXPECT_EQ(MemoryModeManager::PLAYCUTIN(), row.cutins) << row.region;
    }
    // Without the extension the same "min" configuration leaves the mode off.
    callExtension = nullptr;  // a phone without the extension
    engine::device::simulate("AND");
    Resource::addRegionconfig(Xml::parse("<c><memory_mode>min</memory_mode></c>"));
    MemoryModeManager::init();
    EXPECT_FALSE(MemoryModeManager::isLowMemoryMode());
    // The simulated platform outlives the test, so it is set back for those that follow.
    engine::device::simulate("LNX");
}
