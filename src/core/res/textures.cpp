/*
 * Finds pictures by name in two places: the engine's asset store, whose textures are shared, and a
 * pool of compressed files that are decoded when asked for. Pictures fetched by URI take a longer
 * path. Their callbacks wait in uriTextureDict under the file name, the loader answers through
 * uriLoaded() or uriFailed(), and a decoded texture enters the store before the waiting callbacks
 * hear of it.
 */
#include "core/res/textures.h"

#include "core/load/LoadManager.h"
#include "core/res/DecodeUtil.h"
#include "core/utils/StringUtils.h"
#include "engine/base/mistakes.h"
#include "engine/display/Container.h"
#include "engine/display/Painter.h"
#include "engine/display/shapes.h"

namespace {

using Waiting = std::vector<Callback<void(const Ref<engine::Texture>&)>>;

std::map<std::string, Bytes> atfPool;
auto& uriTextureDict = *new std::map<std::string, Waiting>();  // never freed, as the store

// The list is moved out and its entry erased before the callbacks run, so one of them may ask for
// another picture without disturbing the loop. The store is filled first, so asking for the same
// one finds it there.
void uriLoaded(FileItem& file)
{
    auto found = uriTextureDict.find(file.fileName);
    if (found == uriTextureDict.end()) return;  // another load of it was quicker
    auto texture = DecodeUtil::decodeData(file);
    if (!texture) return file.refuse("no texture");
    Waiting waiting = std::move(found->second);
    uriTextureDict.erase(found);
    Resource::assetManager().add(file.fileName, texture);
    for (auto& callback : waiting) guard("texture", [&] { callback(texture); });
}

// Drops the waiting callbacks uncalled; the next request for that name begins a fresh list.
void uriFailed(FileItem& file)
{
    engine::noteMistake("There is no picture", file.fileName);
    uriTextureDict.erase(file.fileName);
}

}  // namespace

engine::Assets& Resource::assetManager()
{
    static engine::Assets& assets = *new engine::Assets();  // never freed: at exit the GPU may be gone before it
    return assets;
}

Ref<engine::Texture> Resource::getTexture(const std::string& source, double width, double height, uint32_t color)
{
    if (auto texture = assetManager().texture(source)) return texture;
    if (auto texture = getAtfTexture(source)) return texture;
    // Only the default grey counts as a mistake. A caller that passes its own colour, say
    // 0xff0000, gets its fill without a note.
    if (!source.empty() && color == MISSING_GREY) engine::noteMistake("There is no texture", source);
    return Texture::ofColour(width, height, color);
}

std::vector<Ref<engine::Texture>> Resource::getTextures(std::string_view prefix)
{
    std::vector<Ref<Texture>> textures;
    for (const std::string& name : assetManager().names(prefix)) textures.push_back(assetManager().texture(name));
    return textures;
}

void Resource::removeTexture(const std::string& name) { assetManager().remove(name); }

engine::Picture Resource::getBitmapData(int width, int height, bool transparent, uint32_t color)
{
    // A size of zero or less becomes 1, so 0 by -5 gives one pixel.
    engine::Picture picture{std::max(1, width), std::max(1, height), {}};
    // Bytes in the order red, green, blue, alpha: a transparent 0x80ff0000 gives 255, 0, 0, 128,
    // an opaque one ends in 255.
    const uint8_t pixel[] = {uint8_t(color >> 16), uint8_t(color >> 8), uint8_t(color), uint8_t(transparent ? color >> 24 : 255)};
    picture.rgba.resize(size_t(picture.width) * size_t(picture.height) * 4);
    for (size_t i = 0; i < picture.rgba.size(); ++i) picture.rgba[i] = pixel[i % 4];
    return picture;
}

// Of a container only the children count, not its own alpha, filter or clipping.
Ref<engine::Texture> Resource::clone(engine::DisplayObject* target, double width, double height)
{
    if (!target) return {};
    engine::RenderTexture snapshot(width, height);
    if (auto* container = dynamic_cast<engine::Container*>(target)) {
        snapshot.paint({}, [&](engine::Painter& painter) {
            for (size_t i = 0; i < container->childCount(); ++i) painter.draw(*container->child(i));
        });
    } else {
        snapshot.draw(*target);
    }
    return snapshot.texture();
}

void Resource::addAtf(const std::string& name, Bytes file, bool isCompress)
{
    // Deflated bytes are inflated here, once, and not at each getAtfTexture(). An entry already
    // under the name is replaced.
    atfPool.insert_or_assign(name, isCompress ? engine::inflate(file) : std::move(file));
}

void Resource::removeAtf(const std::string& name) { atfPool.erase(name); }
bool Resource::existAtf(const std::string& name) { return atfPool.contains(name) || assetManager().texture(name); }

Ref<engine::Texture> Resource::getAtfTexture(const std::string& name)
{
    auto found = atfPool.find(name);
    return found == atfPool.end() ? nullptr : DecodeUtil::decodeAtf(found->second);
}

Ref<engine::Texture> Resource::getUriTexture(const std::string& uri, Callback<void(const Ref<Texture>&)> callback)
{
    std::string name = StringUtils::getFileName(uri);
    auto texture = assetManager().texture(name);
    if (!texture) texture = getAtfTexture(name);
    if (texture) {
        callback(texture);
        return texture;
    }
    // Queued before the load starts, so that an answer during loadFile() already finds the
    // callback. Requests for one name share a list: the first load to arrive serves them all, and
    // a later one finds no entry in uriLoaded().
    uriTextureDict[name].push_back(std::move(callback));
    LoadManager::Instance().loadFile(uri, uriLoaded, {}, uriFailed);
    return {};
}
