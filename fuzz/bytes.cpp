// The first byte chooses: inflate the rest, or read it field by field as the following bytes say.
#include "engine/io/bytes.h"

#include <cstdlib>

using namespace engine;

namespace {

// The first half of the data names the reads, the second half is what they read: of five bytes,
// two are kinds and three are content.
void readFields(std::span<const uint8_t> data)
{
    const size_t half = data.size() / 2;
    Reader reader(data.subspan(half));
    for (uint8_t kind : data.first(half)) {
        const size_t before = reader.left();
        switch (kind % 10) {
        case 0: reader.u8(); break;
        case 1: reader.u16(); break;
        case 2: reader.u32(); break;
        case 3: reader.f32(); break;
        case 4: reader.f64(); break;
        case 5: reader.id(); break;
        case 6: reader.text(); break;
        case 7: reader.raw(reader.u16()); break;
        case 8: reader.s16(); break;
        // A length close to the largest size_t, at which a bounds check that adds it to a position
        // would wrap round.
        case 9: reader.raw(size_t(-1) - kind); break;
        }
        // A read must never give bytes back, and a failed reader must have none left.
        if (reader.left() > before || (reader.failed() && reader.left() != 0)) std::abort();
    }
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    if (size == 0) return 0;
    std::span<const uint8_t> rest(data + 1, size - 1);
    if (*data % 2) {
        readFields(rest);
        return 0;
    }
    constexpr size_t cap = 1 << 20;
    try {
        Bytes out = inflate(rest, cap);
        // The output must respect the cap, and must survive being packed and unpacked again.
        if (out.size() > cap || inflate(deflate(out)) != out) std::abort();
    } catch (const InflateError&) {}
    return 0;
}
