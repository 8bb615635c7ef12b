/*
 * Notes the call stack at each throw and turns it into text on demand. noteThrow() stores raw
 * addresses per thread and passes the error on; stackTrace(), called while handling the error on
 * that thread, names them. Only the latest throw is kept, so another one before that call replaces
 * the trace.
 */
#include "engine/base/trace.h"

#ifdef __GLIBC__
#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>

#include <exception>
#include <vector>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/common_interface_defs.h>
#endif

namespace engine {
namespace {

thread_local void* thrownFrom[32];
thread_local int thrownDepth = 0;

#ifdef __SANITIZE_ADDRESS__
bool isPlumbing(std::string_view place)
{
    const auto holds = [place](const char* text) { return place.find(text) != place.npos; };
    return place.starts_with("/usr/") || holds("<null>") || holds("/trace.cpp:") || (holds("/engine/base/") && holds(".h:"));
}

// Several, where functions were inlined into one another.
void addCalls(void* address, std::vector<std::string>& calls)
{
    char texts[8000] = {};
    __sanitizer_symbolize_pc(address, "%s:%l %f", texts, sizeof texts - 1);
    // The texts lie one after another, each ended by a zero; the zeroed spare byte at the end
    // makes sure that an empty one stops the walk.
    for (std::string_view call = texts; !call.empty(); call = call.data() + call.size() + 1) {
        const std::string_view place = call.substr(0, call.find(' '));
        if (!isPlumbing(place)) calls.emplace_back(call.substr(place.rfind('/') + 1, 160));
    }
}
#else
void addCalls(void* address, std::vector<std::string>& calls)
{
    Dl_info file;
    if (!dladdr(address, &file)) return;
    // A return address lies behind its call, so one less falls into the call itself.
    calls.push_back(fmt::format("{}+{:#x}", file.dli_fname, uintptr_t(address) - uintptr_t(file.dli_fbase) - 1));
}
#endif

bool isHandlingError()
{
    if (!std::current_exception()) return false;
    try {
        // Throwing again does not pass through __cxa_throw, so the noted addresses stay.
        throw;
    } catch (const std::exception&) {
        return true;
    } catch (...) {
        return false;
    }
}

}  // namespace

// Where an exception is caught its stack is gone. So this stands in for the runtime's function behind every `throw`,
// the standard library's too.
[[noreturn]] void noteThrow(void* error, void* type, void (*destroy)(void*)) asm("__cxa_throw");
void noteThrow(void* error, void* type, void (*destroy)(void*))
{
    // RTLD_NEXT skips this definition; without it the function would find itself.
    static const auto runtimeThrow = reinterpret_cast<decltype(&noteThrow)>(dlsym(RTLD_NEXT, "__cxa_throw"));
    thrownDepth = backtrace(thrownFrom, std::size(thrownFrom));
    runtimeThrow(error, type, destroy);
    std::terminate();
}

std::string stackTrace()
{
    if (!isHandlingError()) return "";
    std::vector<std::string> calls;
    // Entry 0 is noteThrow() itself.
    for (int i = 1; i < thrownDepth && calls.size() < 10; ++i) addCalls(thrownFrom[i], calls);
    std::string trace;
    for (const std::string& call : calls) trace += "\n    at " + call;
    return trace;
}

}  // namespace engine

#else
std::string engine::stackTrace() { return ""; }
#endif
