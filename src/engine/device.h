#pragma once
#include <string>

#include "engine/Callback.h"

namespace engine::device {

enum class Platform { linux, windows, mac, android, ios };

Platform platform();         // may be simulated, see simulate()
const char* platformCode();  // "LNX", "WIN", "MAC", "AND", "IOS"
bool isMobile();
void simulate(std::string_view code);

double dotsPerInch();
double totalMemory();  // megabytes
void keepAwake(bool on);
bool openLink(const std::string& url);  // http and https only, in the browser, never through a shell

struct Tilt {
    double x, y, z;
};                                                        // in g
void listenToTilt(Callback<void(const Tilt&)> listener);  // every 10 ms; silent without an accelerometer
void ignoreTilt(const Callback<void(const Tilt&)>& listener);

}  // namespace engine::device
