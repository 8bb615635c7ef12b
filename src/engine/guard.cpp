/*
 * Hands errors to one handler for the whole program, or to stderr while none is set.
 * reportCurrentException() turns the exception being handled into a text and passes it to
 * reportError().
 */
#include "engine/guard.h"

#include <cstdio>
#include <exception>

namespace engine {
namespace {

ErrorHandler& errorHandler()
{
    static ErrorHandler handler;
    return handler;
}

}  // namespace

void setErrorHandler(ErrorHandler handler) { errorHandler() = std::move(handler); }

void reportError(const std::string& title, const std::string& text)
{
    static bool reporting = false;
    // An error reported from within the handler is dropped, otherwise the two could call each
    // other without end.
    if (reporting) return;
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
        // Throws the current exception again to learn its type. This works only while one is being
        // handled: without one, the program ends here.
        throw;
    } catch (const std::exception& error) {
        reportError(title, error.what());
    } catch (...) {
        reportError(title, "unknown error");
    }
}

}  // namespace engine
