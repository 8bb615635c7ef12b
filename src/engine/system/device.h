#pragma once
#include <string>

#include "engine/base/Callback.h"

namespace engine::device {

const char* platformCode();  // "LNX", "WIN", "MAC", "AND" or "IOS"
bool isMobile();
bool simulate(std::string_view code);  // from here on be this platform; false when there is no such code

double dotsPerInch();
double totalMemory();  // megabytes
double usedMemory();   // by this program; 0 where the system doesn't say
void keepAwake(bool on);
void quit();                            // the program ends, as when its window is closed
bool openLink(const std::string& url);  // http and https only, in the browser, never through a shell

struct Tilt {
    double x, y, z;  // in g
};
void listenToTilt(Callback<void(const Tilt&)> listener);  // each reading; silent without an accelerometer
void ignoreTilt(const Callback<void(const Tilt&)>& listener);
void tilt(const Tilt& reading);  // the sensor calls this; scripts do too

}  // namespace engine::device
