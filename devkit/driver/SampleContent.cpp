#include "devkit/driver/SampleContent.h"

#include "core/load/FileList.h"
#include "core/res/DecodeUtil.h"
#include "core/res/FontManager.h"
#include "core/res/Resource.h"
#include "core/res/Style.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "engine/Loop.h"

namespace {

void waitFor(const bool& isDone)
{
    while (!isDone) engine::Loop::instance().step(0.03);
}

void load(std::vector<std::string> files, const FileItem::Report& read)
{
    bool isDone = false;
    auto list = make<FileList>();
    list->fileList(std::move(files));
    list->addCallBack(
        read, [&] { isDone = true; }, {}, [&] { isDone = true; });
    list->load();
    waitFor(isDone);
}

}  // namespace

void loadContent(const std::string& folder, const std::string& storage)
{
    engine::files::setRoots(folder, storage);
    load({URLConst::getLocalConfig()}, [](FileItem& file) { Resource::setConfig(file.xml); });
    load(URLConst::getResList(), [](FileItem& file) {
        if (file.fileName.starts_with("lang")) Resource::addlangRes(file.xml);
        if (file.fileName.starts_with("style")) Resource::addlayoutRes(file.xml);
        if (file.fileName == "names") Resource::addNamesRes(engine::asText(file.bytes));
    });

    std::vector<std::string> files = engine::files::list({engine::Root::app, URLConst::getTexture()});
    for (std::string& file : files) file = URLConst::getTexture() + file;
    std::map<std::string, Xml> atlases;
    std::map<std::string, Ref<engine::Texture>> textures;
    load(files, [&](FileItem& file) {
        if (file.fileExt == "xml")
            atlases[file.fileName] = file.xml;
        else
            textures[file.fileName] = DecodeUtil::decodeData(file);
    });
    for (auto& [name, texture] : textures) {
        if (atlases.contains(name))
            Resource::assetManager().addAtlas(texture, atlases[name]);
        else
            Resource::assetManager().add(name, texture);
    }

    bool hasFonts = false;
    FontManager::loadFont([&] { hasFonts = true; });
    waitFor(hasFonts);
}
