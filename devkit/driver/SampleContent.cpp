/*
 * Starts each load and steps the loop by hand until a callback has set a flag, so the caller gets
 * everything in one blocking call.
 */
#include "devkit/driver/SampleContent.h"

#include "core/load/FileList.h"
#include "core/res/FontManager.h"
#include "core/res/URLConst.h"
#include "core/res/startFiles.h"
#include "devkit/Scratch.h"
#include "engine/base/Loop.h"

namespace {

// A reference, because callbacks change the flag while the loop is stepped.
void waitFor(const bool& isDone)
{
    while (!isDone) engine::Loop::instance().step(0.03);
}

std::vector<Ref<FileItem>> load(std::vector<std::string> urls)
{
    bool isDone = false;
    std::vector<Ref<FileItem>> files;
    auto list = make<FileList>();
    list->fileList(std::move(urls));
    // The callbacks write to locals, which live long enough because waitFor() returns only once
    // one of them has set isDone.
    list->addCallBack([&](FileItem& file) { files.push_back(&file); }, [&] { isDone = true; }, {}, [&] { isDone = true; });
    list->load();
    waitFor(isDone);
    return files;
}

}  // namespace

void loadContent(const std::string& folder)
{
    static const Scratch storage;
    engine::files::setRoots(folder, storage.folder);
    for (const auto& file : load({URLConst::getLocalConfig()})) Resource::keep(*file);
    for (const auto& file : load(URLConst::getResList())) Resource::keep(*file);

    std::vector<std::string> textures = engine::files::list({engine::Root::app, URLConst::getTexture()});
    // The listing gives names without their folder.
    for (std::string& file : textures) file = URLConst::getTexture() + file;
    Resource::keepTextures(load(textures));

    bool hasFonts = false;
    FontManager::loadFont([&] { hasFonts = true; });
    waitFor(hasFonts);
}
