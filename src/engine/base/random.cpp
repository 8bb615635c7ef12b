#include "engine/base/random.h"

#include <random>

namespace engine {
namespace {

std::mt19937_64& source()
{
    static std::mt19937_64 source{std::random_device()()};
    return source;
}

}  // namespace

double randomReal() { return double(source()() >> 11) * 0x1p-53; }
void seedRandom(uint64_t seed) { source().seed(seed); }

}  // namespace engine
