/*
 * Answers questions about the device and passes accelerometer readings on to listeners. The sensor
 * is opened for the first listener and closed after the last one has gone; in between, SDL calls
 * hearReading, which converts a reading and gives it to tilt(), the same entry that scripts use.
 * The platform code is set when compiling but can be replaced by simulate(), and isMobile()
 * follows it.
 */
#include "engine/system/device.h"

#include <SDL.h>

#include <algorithm>
#include <fstream>

#include "engine/base/Signal.h"
#include "engine/base/log.h"

namespace engine::device {
namespace {

#if defined(__ANDROID__)
const char* code = "AND";
#elif defined(__IPHONEOS__)
const char* code = "IOS";
#elif defined(__APPLE__)
const char* code = "MAC";
#elif defined(_WIN32)
const char* code = "WIN";
#else
const char* code = "LNX";
#endif

Signal<const Tilt&> tilted;
SDL_Sensor* accelerometer = nullptr;

// Null when there is no such sensor or it cannot be opened; the next listener then tries again.
SDL_Sensor* openAccelerometer()
{
    if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0) return nullptr;
    for (int i = 0; i < SDL_NumSensors(); ++i)
        if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL) return SDL_SensorOpen(i);
    return nullptr;
}

// Sees every reading as it arrives; the queue is read only once a frame.
int SDLCALL hearReading(void*, SDL_Event* event)
{
    // Other sensors may report through the same events.
    if (event->type != SDL_SENSORUPDATE || event->sensor.which != SDL_SensorGetInstanceID(accelerometer)) return 0;
    const float* reading = event->sensor.data;
    // SDL gives metres per second squared; a device at rest reads about 9.8, which becomes 1.
    const auto g = [](double metresPerSecond2) { return metresPerSecond2 / SDL_STANDARD_GRAVITY; };
    tilt({g(reading[0]), g(reading[1]), g(reading[2])});
    return 0;
}

}  // namespace

const char* platformCode() { return code; }
// Compared as string_view, by letters and not by address.
bool isMobile() { return code == std::string_view("AND") || code == std::string_view("IOS"); }

bool simulate(std::string_view wanted)
{
    for (const char* known : {"LNX", "WIN", "MAC", "AND", "IOS"}) {
        if (wanted != known) continue;
        // Keeps the literal and not the caller's view, which may be gone later and need not end in
        // a zero.
        code = known;
        return true;
    }
    return false;
}

double dotsPerInch()
{
    float dots = 0;
    // 96 stands in when SDL fails or reports no density.
    return SDL_GetDisplayDPI(0, &dots, nullptr, nullptr) == 0 && dots > 0 ? dots : 96;
}

double totalMemory() { return SDL_GetSystemRAM(); }

double usedMemory()
{
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;) {
        double kilobytes;
        // The system counts in kilobytes: 204800 becomes 200. Where the file cannot be opened the
        // loop does not run, and the answer is 0.
        if (word == "VmRSS:" && status >> kilobytes) return kilobytes / 1024;
    }
    return 0;
}

void keepAwake(bool on)
{
    if (on)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

void quit()
{
    // Just queued; the function returns, and the event is met when the queue is read.
    SDL_Event event{SDL_QUIT};
    SDL_PushEvent(&event);
}

bool openLink(const std::string& url)
{
    const auto begins = [&](std::string_view scheme) { return SDL_strncasecmp(url.c_str(), scheme.data(), scheme.size()) == 0; };
    const bool web = begins("http://") || begins("https://");
    // The bytes are taken as unsigned, or those above 0x7F would be negative and count as blanks.
    const bool clean = std::none_of(url.begin(), url.end(), [](unsigned char c) { return c <= ' ' || c == 0x7F; });
    // On every system SDL hands the address over as one argument.
    if (web && clean && SDL_OpenURL(url.c_str()) == 0) return true;
    log("this link was not opened: " + url);
    return false;
}

void tilt(const Tilt& reading) { tilted.guarded("accelerometer", reading); }

void listenToTilt(Callback<void(const Tilt&)> listener)
{
    // The listener is added even if no sensor opens, since scripts can still call tilt().
    if (!accelerometer && (accelerometer = openAccelerometer())) SDL_AddEventWatch(hearReading, nullptr);
    tilted.add(std::move(listener));
}

void ignoreTilt(const Callback<void(const Tilt&)>& listener)
{
    tilted.remove(listener);
    if (!accelerometer || !tilted.empty()) return;
    // The watch goes first, because hearReading asks for the id of the open sensor. The pointer is
    // then set to null so that a later listener opens it anew.
    SDL_DelEventWatch(hearReading, nullptr);
    SDL_SensorClose(std::exchange(accelerometer, nullptr));
}

}  // namespace engine::device
