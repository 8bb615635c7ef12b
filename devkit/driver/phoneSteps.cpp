/*
 * Four steps prepare the phone for a script and check what was asked of it. `config` and `sdk`
 * hand their words to Phone; `called` and `uncalled` search `Phone::calls`, the list they share.
 * `called` takes the call it finds off that list, so `uncalled` sees only what no step before it
 * has taken.
 */
#include <fmt/ranges.h>

#include <algorithm>

#include "devkit/driver/steps.h"
#include "devkit/phone/Phone.h"

namespace script {
namespace {

auto findCall(const std::string& pattern)
{
    return std::ranges::find_if(Phone::calls, [&](const std::string& call) { return fitsPattern(call, pattern); });
}

Action configStep(Run&, Words& words)
{
    // Read before `rest`, which takes all that is left of the line.
    const std::string setting = words.word();
    return once([setting, text = words.rest()] { Phone::configure(setting, text); });
}

Action sdkStep(Run&, Words& words)
{
    const std::string code = words.word();
    return once([code, level = words.rest()] { Phone::tell(code, level); });
}

Action calledStep(Run&, Words& words)
{
    return once([pattern = words.rest()] {
        const auto call = findCall(pattern);
        if (call == Phone::calls.end()) throw NotYet(fmt::format("The calls were:\n{}", fmt::join(Phone::calls, "\n")));
        // One call answers one step: two `called` with the same pattern need two calls.
        Phone::calls.erase(call);
    });
}

Action uncalledStep(Run&, Words& words)
{
    return once([pattern = words.rest()] {
        // No NotYet here: waiting cannot undo a call, so the script fails at once.
        if (const auto call = findCall(pattern); call != Phone::calls.end()) throw std::runtime_error("There was: " + *call);
    });
}

}  // namespace

Steps phoneSteps() { return {{"config", configStep}, {"sdk", sdkStep}, {"called", calledStep}, {"uncalled", uncalledStep}}; }

}  // namespace script
