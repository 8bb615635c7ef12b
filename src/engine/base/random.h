#pragma once
#include <cstdint>

// The client's one source of chance.

namespace engine {

double randomReal();             // from 0 up to, but never, 1
void seedRandom(uint64_t seed);  // the same seed gives the same numbers; until then every run has its own

}  // namespace engine
