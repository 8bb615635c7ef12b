#include "core/res/textures.h"

#include "core/load/LoadManager.h"
#include "core/res/DecodeUtil.h"
#include "core/utils/StringUtils.h"

namespace {

using Waiting = std::vector<Callback<void(const Ref<engine::Texture>&)>>;

std::map<std::string, Bytes> atfPool;
auto& uriTextureDict = *new std::map<std::string, Waiting>();  // never freed, as the store

void uriLoaded(FileItem& file)
{
    auto found = uriTextureDict.find(file.fileName);
    if (found == uriTextureDict.end()) return;  // another load of it was quicker
    Waiting waiting = std::move(found->second);
    uriTextureDict.erase(found);
    auto texture = DecodeUtil::decodeData(file);
    if (!texture) return;
    Resource::assetManager().add(file.fileName, texture);
    for (auto& callback : waiting) guard("texture", [&] { callback(texture); });
}

void uriFailed(FileItem& file) { uriTextureDict.erase(file.fileName); }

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
    return Texture::ofColour(width, height, color);
}

void Resource::addAtf(const std::string& name, Bytes file) { atfPool[name] = std::move(file); }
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
    uriTextureDict[name].push_back(std::move(callback));
    LoadManager::Instance().loadFile(uri, uriLoaded, {}, uriFailed);
    return {};
}
