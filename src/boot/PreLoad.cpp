/*
 * Loads what the client needs before its first screen, as a chain of steps: local config, region
 * config, update, server list, resources, textures, fonts. go() starts a step and remembers it,
 * and load() fetches its files, hands them to a reader and goes on to the next step. When a file
 * fails, the bar gets a callback that runs the remembered step again. finish() ends the chain by
 * destroying the loader and calling ready_.
 */
#include "boot/PreLoad.h"

#include "core/log/Log.h"
#include "core/res/DecodeUtil.h"
#include "core/res/FontManager.h"
#include "core/res/Resource.h"
#include "core/res/Style.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/sys/Global.h"
#include "engine/Tween.h"
#include "platform/Analytics.h"

using namespace engine;
using Resource::settings;

namespace {

void readLayouts(FileItem& file) { Resource::addlayoutRes(file.xml); }
void readTexts(FileItem& file) { Resource::addlangRes(file.xml); }
void readConfig(FileItem& file)
{
    Resource::setConfig(file.xml);
    Analytics::choose();
}

// Files are known by their names.
const std::map<std::string_view, void (*)(FileItem&)> readers{
    {"Config", readConfig},
    {"regionconfig", [](FileItem& file) { Resource::addRegionconfig(file.xml); }},
    {"serverlist", [](FileItem& file) { Resource::addServerList(file.xml); }},
    {"Const", [](FileItem& file) { Resource::Const = file.xml; }},
    {"styleSys", readLayouts},
    {"style", readLayouts},
    {"langSys", readTexts},
    {"lang", readTexts},
    {"names", [](FileItem& file) { Resource::addNamesRes(asText(file.bytes)); }},
    {"guide", [](FileItem& file) { Resource::guide = file.xml; }},
    {"card", [](FileItem& file) { Resource::CARDXML = file.xml; }},
    {"skellanSDK", [](FileItem& file) { Resource::addSkellanSDKXML(file.xml); }},
};

void keep(FileItem& file)
{
    Log::info("fileComplete:" + file.fileFullName());
    // The name alone picks the reader. A file with no entry in the table is logged and otherwise
    // left alone.
    if (auto reader = readers.find(file.fileName); reader != readers.end()) reader->second(file);
}

}  // namespace

void PreLoad::init()
{
    Log::info("开始加载:" + toText(Clock::now() / 1000) + "s");
    name("boot");
    const double width = Global::WIN_WIDTH, height = Global::WIN_HEIGHT;
    auto background = make<Image>(PreLoadingBar::picture("LoadingBg"));
    // The picture fills the window's height whatever its shape. If it is then wider than the
    // window, x becomes negative and both sides are cut by the same amount.
    background->scale(height / background->height());
    background->x((width - background->width()) / 2);
    add(background);

    auto logo = make<Image>(PreLoadingBar::picture("LoadingHealth"));
    logo->x((width - logo->width()) / 2);
    logo->alpha(0.6);
    Tween::run(logo.get(), 1, {{"alpha", 1}});
    add(logo);

    bar_ = make<PreLoadingBar>();
    bar_->place(80, height - 300);
    add(bar_);
    go(&PreLoad::loadLocalConfig);
}

void PreLoad::go(Step step)
{
    // Set before the step runs, because failed() reads it both to word its report and to repeat
    // the step. Clearing the flag lets the new attempt report a failure again.
    step_ = step;
    hasFailed_ = false;
    (this->*step)();
}

void PreLoad::load(std::vector<std::string> files, FileItem::Report read, Step next)
{
    list_->fileList(std::move(files));
    // The four callbacks are the reader for a file, the end of the list, the progress, and a
    // failure. They are in place before load() starts. The next step is copied into the second
    // one, since it runs after this method has returned.
    list_->addCallBack(std::move(read), {this, [=, this] { go(next); }}, {bar_, &PreLoadingBar::updatePercent},
                       {this, &PreLoad::failed});
    list_->load();
}

void PreLoad::failed(FileItem& file)
{
    // Several files of one step can fail. Only the first is reported and offers the retry, which
    // then loads the whole list of that step again.
    if (std::exchange(hasFailed_, true)) return;
    const std::string name = file.fileFullName();
    if (step_ == &PreLoad::loadRegionConfig)
        Analytics::reportError("regionconfig error", name + "加载失败");
    else if (step_ == &PreLoad::loadServerList)
        Analytics::reportError("serverlist error", "加载serverlist.xml失败");
    else if (step_ == &PreLoad::loadTextures)
        Analytics::reportError("PreLoad.loadTexture " + name + " error", file.loadUrl + "load error!!!");
    else
        Analytics::reportError(name + " error", name + "加载失败");
    bar_->failed(name, {this, [this] { go(step_); }});
}

void PreLoad::loadLocalConfig() { load({URLConst::getLocalConfig()}, keep, &PreLoad::loadRegionConfig); }
void PreLoad::loadRegionConfig() { load(URLConst::getCdnRegionConfigList(), keep, &PreLoad::update); }

void PreLoad::update()
{
    // The folder is removed only when the first test asks for it. If the removal returns false,
    // the ordinary test for an update below still decides.
    if (ResourceUpdateManager::isNeedDeleteCatchResource() && files::remove({Root::storage, "assets"})) {
        Log::msg("earlier updates are thrown away");
        return go(&PreLoad::loadServerList);
    }
    if (!ResourceUpdateManager::isNeedUpdateResource()) {
        Log::msg("the resources are up to date");
        return go(&PreLoad::loadServerList);
    }
    Log::msg("the resources are updated");
    update_ = make<ResourceUpdateManager>(bar_);
    // The first callback goes on with the server list; the second enters update() again from its
    // top, with both tests made afresh.
    update_->startUpdate({this, [this] { go(&PreLoad::loadServerList); }}, {this, [this] { go(&PreLoad::update); }});
}

void PreLoad::loadServerList()
{
    bar_->preLoadingType = PreLoadingBar::loading;
    load({settings.SERVERLIST}, keep, &PreLoad::loadResources);
}

void PreLoad::loadResources() { load(URLConst::getResList(), keep, &PreLoad::loadTextures); }

void PreLoad::loadTextures()
{
    std::vector<std::string> found;
    // Atlas descriptions are xml; the pictures are either atf or png, as the settings say, so only
    // one of the two kinds is loaded.
    for (const char* extension : {"xml", settings.isATFRes ? "atf" : "png"})
        for (const std::string& file : files::listAll({Root::app, URLConst::getTexture()}, extension))
            found.push_back(URLConst::getTexture() + file);
    load(std::move(found), {this, &PreLoad::keepTexture}, &PreLoad::loadFonts);
}

void PreLoad::keepTexture(FileItem& file)
{
    // A picture and its atlas share a file name, so they meet in one entry whichever arrives
    // first. The one with xml is the atlas. Loading the step again just overwrites the entries.
    TextureFiles& files = textures_[file.fileName];
    (file.xml ? files.atlas : files.picture) = &file;
}

void PreLoad::makeTextures()
{
    while (!textures_.empty()) {
        // Taking the entry out of the map shrinks it with each round, which ends the loop, while
        // name and files stay usable until the round is over.
        const auto entry = textures_.extract(textures_.begin());
        const auto& [picture, atlas] = entry.mapped();
        // A picture with an atlas is added as an atlas, one without it under its own name. An
        // atlas whose picture is missing or can't be decoded is dropped.
        auto texture = picture ? DecodeUtil::decodeData(*picture) : nullptr;
        if (texture && atlas)
            Resource::assetManager().addAtlas(texture, atlas->xml);
        else if (texture)
            Resource::assetManager().add(entry.key(), texture);
    }
}

void PreLoad::loadFonts()
{
    // Textures are made only here, when the whole list has been loaded, because a picture alone
    // doesn't tell whether an atlas is still to come.
    makeTextures();
    FontManager::loadFont({this, &PreLoad::finish}, {bar_, &PreLoadingBar::updatePercent});
}

void PreLoad::finish()
{
    Log::error("======SKELLAN_SDK_CHANNELID========" + settings.SKELLAN_SDK_CHANNELID);
    // Taken out first, since destroy() may end this object and its members. After that only the
    // local copy is used.
    auto ready = std::move(ready_);
    destroy();
    ready();
}
