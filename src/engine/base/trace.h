#pragma once
#include <string>

namespace engine {

// The calls that led to the exception being handled, the innermost first, each on a new line: functions with their
// places in a build with sanitizers, else addresses for addr2line. Empty when no std::exception is being
// handled, and on systems without the GNU C library. A throw only notes addresses; they get their names here.
std::string stackTrace();

}  // namespace engine
