// Pictures as the loader may get them: PNG, JPEG and ".astc", told apart by their own first bytes.
#include "engine/base/log.h"
#include "engine/gpu/Texture.h"
#include "engine/gpu/astc.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    engine::setLog([](const std::string&) {});
    std::span<const uint8_t> file(data, size);
    if (auto blocks = engine::astc::read(file))
        engine::astc::decode(*blocks);
    else
        engine::Texture::from(engine::Picture::decode(file));
    return 0;
}
