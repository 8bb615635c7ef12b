#include "features/boot/ResourceUpdateManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/load/LoadManager.h"
#include "core/log/Log.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/utils/StringUtils.h"
#include "engine/io/digest.h"
#include "engine/system/device.h"
#include "features/platform/Analytics.h"

using namespace engine;
using Resource::settings;

namespace {

// Of "1.0.37": 37, 0, 1.
int32_t component(const std::string& version, size_t fromTheEnd)
{
    const std::vector<std::string> numbers = StringUtils::split(version, '.');
    return fromTheEnd < numbers.size() ? textToInt(numbers[numbers.size() - 1 - fromTheEnd]) : 0;
}

bool isNewer(size_t fromTheEnd)
{
    return component(settings.CLIENTVERSION, fromTheEnd) > component(settings.VERSION, fromTheEnd);
}

std::string urlOf(const Xml& entry)
{
    std::string url = entry["url"];
    std::replace(url.begin(), url.end(), '\\', '/');
    return url;
}

std::string lower(std::string hex)
{
    for (char& digit : hex) digit = char(std::tolower(uint8_t(digit)));
    return hex;
}

}  // namespace

bool ResourceUpdateManager::isNeedDeleteCatchResource() { return isNewer(1); }
bool ResourceUpdateManager::isNeedUpdateResource()
{
    return device::isMobile() && isNewer(0);
}  // a desktop reads its package only

void ResourceUpdateManager::startUpdate(Callback<void()> done, Callback<void()> again)
{
    done_ = std::move(done);
    again_ = std::move(again);
    auto read = [this](FileItem& file) {
        for (const Xml& entry : file.xml.children()) known_[urlOf(entry)] = entry["md5"];
    };
    load({URLConst::getLocalModifiedConfig()}, {this, read}, &ResourceUpdateManager::loadNewest, "加载本地modified.xml error");
}

void ResourceUpdateManager::load(std::vector<std::string> files, FileItem::Report read, void (ResourceUpdateManager::*next)(),
                                 std::string title)
{
    list_->fileList(std::move(files));
    list_->addCallBack(std::move(read), {this, next}, {bar_, &PreLoadingBar::updatePercent},
                       {this, [=, this](FileItem& file) { fail(title, file); }});
    list_->load();
}

void ResourceUpdateManager::loadNewest()
{
    load({URLConst::getCdnModifiedConfig()}, {this, &ResourceUpdateManager::compare}, &ResourceUpdateManager::ask,
         "加载cdn上的modified.xml error");
}

void ResourceUpdateManager::compare(FileItem& newest)
{
    for (const Xml& entry : newest.xml.children()) {
        const File file{urlOf(entry), entry["md5"]};
        const bool isCode = file.url.starts_with("assets/OrvikMainGame.");
        auto known = known_.find(file.url);
        if (isCode || (known != known_.end() && known->second == file.md5)) continue;
        wanted_[settings.RESOURCEURL + file.url] = file;
        size_ += toNumber(entry["size"]);
    }
    newest_ = std::move(newest.bytes);
}

void ResourceUpdateManager::ask()
{
    if (wanted_.empty()) return finish();
    if (PlatformAne::getConnectionState() != "0") return download();
    PlatformAne::onStatus.add({this, &ResourceUpdateManager::answered});
    PlatformAne::showAlert(fmt::format("您现在不是在wifi状态下，有{:.2f}M资源需要更新，您确定更新吗？", size_ / (1024 * 1024)));
}

void ResourceUpdateManager::answered(const PlatformAne::StatusEvent& event)
{
    if (event.code != PlatformAneEvent::ALERT) return;
    PlatformAne::onStatus.remove({this, &ResourceUpdateManager::answered});
    event.level == "1" ? download() : device::quit();
}

void ResourceUpdateManager::download()
{
    bar_->preLoadingType = PreLoadingBar::updating;
    std::vector<std::string> addresses;
    for (const auto& [address, file] : wanted_) addresses.push_back(address);
    list_->fileList(std::move(addresses));
    list_->addCallBack({this, &ResourceUpdateManager::store}, {this, &ResourceUpdateManager::finish},
                       {bar_, &PreLoadingBar::updatePercent}, {this, &ResourceUpdateManager::lost}, true);
    list_->load();
}

void ResourceUpdateManager::store(FileItem& file)
{
    if (hasFailed_) return;
    const File& wanted = wanted_[file.realUrl];
    if (md5(file.bytes) != lower(wanted.md5) || !files::write({Root::storage, wanted.url}, file.bytes)) return lost(file);
    Log::info("==needSavePath==" + wanted.url);
}

void ResourceUpdateManager::lost(FileItem& file) { fail("更新资源" + file.fileFullName() + " error", file); }

void ResourceUpdateManager::finish()
{
    if (hasFailed_) return;
    // In this order a start that comes between the two has nothing to fetch, and goes on here.
    files::write({Root::storage, URLConst::getLocalModifiedConfig()}, newest_);
    Resource::config.child("version").text(settings.CLIENTVERSION);
    files::write({Root::storage, URLConst::getLocalConfig()}, asBytes(Resource::config.print()));
    done_();
}

void ResourceUpdateManager::fail(const std::string& title, const FileItem& file)
{
    if (std::exchange(hasFailed_, true)) return;
    LoadManager::Instance().cancelAllLoad();
    Analytics::reportError(title, file.fileFullName());
    bar_->failed(file.fileFullName(), again_);
}
