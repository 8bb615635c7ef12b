/*
 * Leads the start through a chain of steps: local and region configuration, version check with an
 * update where needed, server list, resources, textures, fonts and effects. load gives the loader
 * its files, a reader for them and the step that follows. go starts a step and remembers it, so
 * that a failure can repeat that step instead of the whole start. The readers refuse files that
 * would not serve later steps. finish takes the screen away and then calls ready_.
 */
#include "features/boot/PreLoad.h"

#include <algorithm>

#include "core/figure/SkeletonManager.h"
#include "core/load/updates.h"
#include "core/log/Log.h"
#include "core/mvc/Core.h"
#include "core/res/DecodeUtil.h"
#include "core/res/FontManager.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/res/startFiles.h"
#include "core/sys/Global.h"
#include "engine/display/Tween.h"
#include "features/platform/Analytics.h"

using namespace engine;
using Resource::settings;

namespace {

bool hasLayout(const Xml& root, const std::string& name)
{
    return std::ranges::any_of(root.children("ui"), [&](const Xml& ui) {
        return std::ranges::any_of(ui.children(), [&](const Xml& layout) { return layout["name"] == name; });
    });
}

// Well-formed is not enough for the files that tell where the next ones lie, nor for a copy that hides what the package has.
bool isOfUse(const FileItem& file)
{
    // A packaged copy skips these tests. An updated file with none of these names goes on to the
    // checks below, which hold for both.
    if (file.isUpdated()) {
        if (file.fileName == "style") return hasLayout(file.xml, "login_UI");
        if (file.fileName == "styleSys") return hasLayout(file.xml, "base_dialog");
        for (const char* name : {"lang", "langSys", "Const", "card"})
            if (file.fileName == name) return !file.xml.children().empty();
    }
    auto has = [&](const char* setting) { return !file.xml.child(setting).text().empty(); };
    if (file.fileName == "Config") return has("language") && has("regionconfig");
    if (file.fileName == "regionconfig") return has("server_list");
    if (file.fileName != "serverlist") return true;
    const std::vector<Xml> servers = file.xml.children();
    // An empty list passes. Otherwise one server with an ip is enough, even if the others have
    // none.
    return servers.empty() || std::ranges::any_of(servers, [](const Xml& server) { return !server["ip"].empty(); });
}

void keep(FileItem& file)
{
    if (!isOfUse(file)) return file.refuse("not what its name says");
    Log::info("fileComplete:" + file.fileFullName());
    // The file is kept first, whichever kind it is. If that fails, only an updated one is refused;
    // with a packaged one the start goes on.
    if (!guard("start file", [&] { Resource::keep(file); }) && file.isUpdated()) file.refuse("it cannot be read");
}

}  // namespace

void PreLoad::init()
{
    Log::info("开始加载:" + toText(Clock::now() / 1000) + "s");
    name("boot");
    auto logo = backdrop("LoadingHealth");
    logo->alpha(0.6);
    Tween::run(logo.get(), 1, {{"alpha", 1}});
    add(logo);

    bar_ = make<PreLoadingBar>();
    bar_->place(80, Global::WIN_HEIGHT - 300);
    add(bar_);
    go(&PreLoad::loadLocalConfig);
}

Ref<Image> PreLoad::backdrop(const std::string& name)
{
    auto picture = make<Image>(PreLoadingBar::picture(name));
    // The larger ratio covers the window. For 1000 by 2000 and a picture of 800 by 1000 it is 2,
    // not 1.25; the picture becomes 1600 wide and begins at -300.
    picture->scale(std::max(Global::WIN_HEIGHT / picture->height(), Global::WIN_WIDTH / picture->width()));
    picture->x((Global::WIN_WIDTH - picture->width()) / 2);
    return picture;
}

void PreLoad::go(Step step)
{
    // Both are set before the step runs, as it may fail at once: failed reads step_, and a flag
    // left from the last try would silence it.
    step_ = step;
    hasFailed_ = false;
    (this->*step)();
}

void PreLoad::load(std::vector<std::string> files, FileItem::Report read, Step next)
{
    list_->fileList(std::move(files));
    // The next step starts through go, not directly, so that it becomes the one a retry repeats.
    list_->addCallBack(std::move(read), {this, [=, this] { go(next); }}, {bar_, &PreLoadingBar::updatePercent},
                       {this, &PreLoad::failed});
    list_->load();
}

void PreLoad::failed(FileItem& file)
{
    // Several files of one list may fail. The first is reported and offers the retry; the others
    // are passed over until go clears the flag.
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
    // The retry repeats the whole step with its full list, not just the file that failed.
    bar_->failed(name, {this, [this] { go(step_); }});
}

void PreLoad::loadLocalConfig() { load({URLConst::getLocalConfig()}, keep, &PreLoad::loadRegionConfig); }

void PreLoad::loadRegionConfig()
{
    // This and the choice of analytics come after the local configuration, and run again when the
    // step is retried.
    notify(NotificationConst::NOTIFY_ORVIK_BG_REMOVE);
    Analytics::choose();
    load(URLConst::getCdnRegionConfigList(), keep, &PreLoad::compareVersions);
}

void PreLoad::compareVersions()
{
    // purge is called only if deletion is due. When it succeeds, this start asks for no update;
    // when it returns false, the check for updates still follows.
    if (ResourceUpdateManager::isNeedDeleteCatchResource() && updates::purge()) {
        Log::msg("earlier updates are thrown away");
        return go(&PreLoad::loadServerList);
    }
    if (!ResourceUpdateManager::isNeedUpdateResource()) {
        Log::msg("the resources are up to date");
        return go(&PreLoad::loadServerList);
    }
    Log::msg("the resources are updated");
    go(&PreLoad::update);
}

void PreLoad::update()
{
    update_ = make<ResourceUpdateManager>(bar_);
    // The first callback goes on to the server list. The second enters this step again, which
    // makes a new manager.
    update_->startUpdate({this, [this] { go(&PreLoad::loadServerList); }}, {this, [this] { go(&PreLoad::update); }});
}

void PreLoad::loadServerList()
{
    // Set here because the step is reached both straight from the version check and after an
    // update.
    bar_->preLoadingType = PreLoadingBar::loading;
    load({settings.SERVERLIST}, keep, &PreLoad::loadResources);
}

void PreLoad::loadResources() { load(URLConst::getResList(), keep, &PreLoad::loadTextures); }

void PreLoad::loadTextures()
{
    std::vector<std::string> found;
    // Atlases are listed in either case, pictures in just the one format that the settings choose.
    for (const char* extension : {"xml", settings.isATFRes ? "atf" : "png"})
        for (const std::string& file : files::listAll({Root::app, URLConst::getTexture()}, extension))
            found.push_back(URLConst::getTexture() + file);
    // A retry reads the files anew, and what the failed try had gathered would be in the list
    // twice.
    textures_.clear();
    load(std::move(found), {this, &PreLoad::holdTexture}, &PreLoad::loadFonts);
}

// The start goes on without a texture that is damaged, but for an updated one the package has another.
void PreLoad::holdTexture(FileItem& file)
{
    if (file.isUpdated() && file.fileExt == "atf" && !DecodeUtil::decodeData(file)) return file.refuse("no texture");
    if (file.isUpdated() && file.fileExt == "xml" && file.xml.children("SubTexture").empty()) return file.refuse("no atlas");
    // Only pointers are gathered, so the items have to live until loadFonts hands them on.
    textures_.push_back(&file);
}

void PreLoad::loadFonts()
{
    // Handed over together once the last file is read, so atlases and pictures may arrive in any
    // order before that.
    Resource::keepTextures(std::exchange(textures_, {}));
    FontManager::loadFont({this, &PreLoad::loadEffects}, {bar_, &PreLoadingBar::updatePercent});
}

// The first touch would ask for them, and wait.
void PreLoad::loadEffects() { SkeletonManager::loadInterface({this, &PreLoad::finish}); }

void PreLoad::finish()
{
    Log::error("======SKELLAN_SDK_CHANNELID========" + settings.SKELLAN_SDK_CHANNELID);
    // Moved out first, since destroy may take the members with it. After that call only the local
    // copy is used.
    auto ready = std::move(ready_);
    destroy();
    ready();
}
