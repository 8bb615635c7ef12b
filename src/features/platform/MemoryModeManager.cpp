/*
 * Decides whether costly presentation is shown, from the region's settings and the memory that
 * init() measures. Each switch is worked out when asked, so a changed setting takes effect at the
 * next question. Before init(), or when measuring fails, the memory counts as unknown and does not
 * turn anything off.
 */
#include "features/platform/MemoryModeManager.h"

#include "core/figure/CardManager.h"
#include "core/log/Log.h"
#include "core/res/Resource.h"
#include "engine/system/device.h"
#include "features/platform/Analytics.h"
#include "features/platform/PlatformAne.h"

namespace {

constexpr double STAND_MEMORY = 1024;

double totalMemory = -1;  // megabytes; -1: nobody knows

double measure()
{
    if (engine::device::platformCode() != std::string_view("AND")) return -1;
    // Text that yields no positive number ends as -1. 536870912 bytes become 512 megabytes.
    const double bytes = toNumber(PlatformAne::getAvialMemory());
    return bytes > 0 ? bytes / 1024 / 1024 : -1;
}

bool isDoit(const char* setting)
{
    // Any text but "0" counts as on, unless low memory overrules it.
    return Resource::regionConfig.child(setting).text() != "0" && !MemoryModeManager::isLowMemoryMode();
}

}  // namespace

void MemoryModeManager::init()
{
    try {
        totalMemory = measure();
    } catch (const std::exception& error) {
        Analytics::reportError("MemoryModeManager", std::string("内存获取失败 --- \r\n") + error.what());
    }
    Log::error("内存:" + toText(totalMemory));
    CardManager::keepsArt = CHCHERES;
}

bool MemoryModeManager::OPEN_PANEL_EFFECT() { return isDoit("open_panel_effect"); }
bool MemoryModeManager::CHCHERES() { return isDoit("cache_res"); }
bool MemoryModeManager::PLAYSTORY() { return isDoit("play_story"); }
bool MemoryModeManager::PLAYCUTIN() { return isDoit("play_cutin"); }

bool MemoryModeManager::isLowMemoryMode()
{
    // The test for -1 is needed because -1 is itself below the limit. Under "min", 800 megabytes
    // is low and exactly 1024 is not.
    return Resource::regionConfig.child("memory_mode").text() == "min" && totalMemory != -1 && totalMemory < STAND_MEMORY;
}
