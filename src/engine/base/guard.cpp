#include "engine/base/guard.h"

#include <cstdio>
#include <exception>
#include <map>

#include "engine/base/Clock.h"
#include "engine/base/mistakes.h"

namespace engine {
namespace {

ErrorHandler& errorHandler()
{
    static ErrorHandler handler;
    return handler;
}

std::map<std::string, double>& reported()
{
    static std::map<std::string, double> times;  // on the Clock, by error
    return times;
}

bool isRepeated(const std::string& error)
{
    double now = Clock::now();
    std::erase_if(reported(), [now](auto& entry) { return std::abs(now - entry.second) >= 1000; });
    return !reported().emplace(error, now).second;
}

}  // namespace

void setErrorHandler(ErrorHandler handler)
{
    errorHandler() = std::move(handler);
    reported().clear();
}

void reportError(const std::string& title, const std::string& text)
{
    static bool reporting = false;
    noteMistake("An error in " + title, text);
    if (reporting || isRepeated(title + ": " + text)) return;
    if (!errorHandler()) {
        std::fprintf(stderr, "%s: %s\n", title.c_str(), text.c_str());
        return;
    }
    reporting = true;
    Finally done([] { reporting = false; });
    try {
        errorHandler()(title, text);
    } catch (...) {
        std::fprintf(stderr, "%s: %s (and its report failed)\n", title.c_str(), text.c_str());
    }
}

void reportCurrentException(const char* title)
{
    try {
        throw;
    } catch (const std::exception& error) {
        reportError(title, error.what());
    } catch (...) {
        reportError(title, "unknown error");
    }
}

}  // namespace engine
