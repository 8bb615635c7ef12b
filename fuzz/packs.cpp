// Files of the content server. The first byte chooses which one the rest is; packs are deflated first,
// so that the fuzzer gets past the inflating.
#include <cstdlib>

#include "core/res/DecodeUtil.h"
#include "core/res/Style.h"
#include "core/res/lang.h"
#include "core/res/textures.h"

namespace {

// The pool may only hold what a pack names, and every entry of it can be asked for.
void readTextures(std::span<const uint8_t> content)
{
    DecodeUtil::decodeAfm3(engine::deflate(content, 0));
    for (Reader in(content); in.left() > 0;) {
        std::string name = in.text();
        in.raw(in.u32());
        Resource::getTexture(name);
        Resource::removeAtf(name);
    }
}

void readLayout(std::string_view text)
{
    Xml root = Xml::parse(text);
    Resource::addlayoutRes(root);
    for (const Xml& ui : root.children("ui"))
        for (const Xml& element : ui.children()) {
            std::string path = element["name"];
            guard("style", [&] {
                const Style& style = Resource::getStyle(path);
                for (const std::string& child : style.elements) Resource::getStyle(child);
            });
        }
}

void readTexts(std::string_view text)
{
    Xml root = Xml::parse(text);
    Resource::addlangRes(root);
    for (const Xml& entry : root.children())
        if (getLang(entry.name(), {"a", 5}).empty()) std::abort();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    if (size == 0) return 0;
    std::span<const uint8_t> rest(data + 1, size - 1);
    switch (*data % 7) {
    case 0: readTextures(rest); break;
    case 1: DecodeUtil::decodeAfm3(rest); break;
    case 2: DecodeUtil::decodeAtf(rest); break;
    case 3: DecodeUtil::decodeSkeleton(engine::deflate(rest, 0)); break;
    case 4: readLayout(engine::asText(rest)); break;
    case 5: readTexts(engine::asText(rest)); break;
    case 6:
        guard("names", [&] {
            Resource::addNamesRes(engine::asText(rest));
            Resource::getRandomName();
        });
        break;
    }
    return 0;
}
