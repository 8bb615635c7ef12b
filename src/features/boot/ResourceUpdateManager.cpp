/*
 * Runs an update as a chain of callbacks: the local list, the server's list, the question about
 * the connection, the download, and last the two files that close it. readLocal() fills known_,
 * compare() leaves what differs from it in wanted_, addresses_ and size_, and store() writes each
 * file whose digest fits. Failures of loading and storing end in fail(), which acts once per
 * object and hands the caller's retry callback to the bar.
 */
#include "features/boot/ResourceUpdateManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/load/LoadManager.h"
#include "core/load/updates.h"
#include "core/log/Log.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/utils/FileUtil.h"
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
    // For "1.0.37" and fromTheEnd 1 the index is 3 - 1 - 1 = 1, which holds the 0. A version with
    // too few parts counts as 0 in the missing place.
    const std::vector<std::string> numbers = StringUtils::split(version, '.');
    return fromTheEnd < numbers.size() ? textToInt(numbers[numbers.size() - 1 - fromTheEnd]) : 0;
}

// Looks at one component alone, without regard to the others: 1.2.0 against 1.1.9 is newer at 1,
// but not at 0.
bool isNewer(size_t fromTheEnd)
{
    return component(settings.CLIENTVERSION, fromTheEnd) > component(settings.VERSION, fromTheEnd);
}

std::string urlOf(const Xml& entry) { return FileUtil::escapeUrl(entry["url"]); }

// A root without children passes, since all_of holds for an empty range. Such a list from the
// server leaves nothing wanted, and the update goes straight to finish().
bool isFileList(const Xml& root)
{
    auto isEntry = [](const Xml& entry) { return !entry["url"].empty() && !entry["md5"].empty(); };
    return root.text().empty() && std::ranges::all_of(root.children(), isEntry);
}

// Code is never taken from a download. The next two say that an update is whole, so only its end writes them. And no file
// takes the place of a folder, with all that earlier updates have put there.
bool isPassedOver(const Path& place)
{
    const std::string& name = place.name();
    return name.starts_with("assets/OrvikMainGame.") || name == URLConst::getLocalConfig() ||
           name == URLConst::getLocalModifiedConfig() || (updates::mayHold(place) && files::isFolder({Root::app, name}));
}

std::string lower(std::string hex)
{
    // The cast to uint8_t keeps negative values away from std::tolower, whose behaviour is
    // undefined for them.
    for (char& digit : hex) digit = char(std::tolower(uint8_t(digit)));
    return hex;
}

}  // namespace

// A desktop reads its package only, and what lies in its storage is the player's.
bool ResourceUpdateManager::isNeedDeleteCatchResource() { return device::isMobile() && isNewer(1); }
bool ResourceUpdateManager::isNeedUpdateResource() { return device::isMobile() && isNewer(0); }

void ResourceUpdateManager::startUpdate(Callback<void()> done, Callback<void()> again)
{
    done_ = std::move(done);
    again_ = std::move(again);
    loadList(URLConst::getLocalModifiedConfig(), {this, &ResourceUpdateManager::readLocal},
             {this, &ResourceUpdateManager::loadNewest}, "加载本地modified.xml error");
}

void ResourceUpdateManager::loadList(const std::string& url, FileItem::Report read, Callback<void()> next,
                                     const std::string& failure)
{
    auto check = [read](FileItem& file) {
        // Checked before read runs, so readLocal() and compare() can count on a url and an md5 in
        // every entry.
        if (!isFileList(file.xml)) return file.refuse("no list of files");
        read(file);
    };
    list_->fileList({url});
    list_->addCallBack(check, std::move(next), {bar_, &PreLoadingBar::updatePercent},
                       {this, [=, this](FileItem& file) { fail(failure, file.fileFullName()); }});
    list_->load();
}

// The packaged list knows nothing of the copies that hide its files.
void ResourceUpdateManager::readLocal(FileItem& local)
{
    for (const Xml& entry : local.xml.children()) {
        const std::string url = urlOf(entry);
        // A url that is skipped here stays out of known_, so compare() takes it for changed and
        // wants it whatever its digest.
        if (local.isUpdated() || !updates::has(url)) known_[url] = entry["md5"];
    }
}

void ResourceUpdateManager::loadNewest()
{
    Log::debug("the local list of files is read");
    loadList(URLConst::getCdnModifiedConfig(), {this, &ResourceUpdateManager::compare}, {this, &ResourceUpdateManager::ask},
             "加载cdn上的modified.xml error");
}

void ResourceUpdateManager::compare(FileItem& newest)
{
    for (const Xml& entry : newest.xml.children()) {
        const File file{urlOf(entry), entry["md5"]};
        const Path place(Root::storage, file.url);
        auto known = known_.find(file.url);
        // This stands before the check of mayHold(), so a list may name files that are passed over
        // or unchanged without being refused as a whole.
        if (isPassedOver(place) || (known != known_.end() && known->second == file.md5)) continue;
        if (!updates::mayHold(place)) return newest.refuse("no update may write " + file.url);
        const std::string address = settings.RESOURCEURL + Transfer::encode(file.url);
        // An address that comes twice is fetched once and adds its size once, while the later
        // digest replaces the earlier one.
        if (!wanted_.insert_or_assign(address, file).second) continue;
        addresses_.push_back(address);
        size_ += toNumber(entry["size"]);
    }
    // Kept as received, because finish() stores these bytes as the local list that the next update
    // compares with.
    newest_ = std::move(newest.bytes);
}

void ResourceUpdateManager::ask()
{
    // With nothing to fetch there is no question either; only the list and the version are still
    // written.
    if (wanted_.empty()) return finish();
    if (PlatformAne::getConnectionState() != "0") return download();
    PlatformAne::onStatus.add({this, &ResourceUpdateManager::answered});
    // The size is summed in bytes: 5242880 is shown as 5.00M.
    PlatformAne::showAlert(fmt::format("您现在不是在wifi状态下，有{:.2f}M资源需要更新，您确定更新吗？", size_ / (1024 * 1024)));
}

void ResourceUpdateManager::answered(const PlatformAne::StatusEvent& event)
{
    // Other status events pass by and leave the handler in place. The alert's answer removes it,
    // so that a later alert does not start the download again.
    if (event.code != PlatformAneEvent::ALERT) return;
    PlatformAne::onStatus.remove({this, &ResourceUpdateManager::answered});
    if (event.level != "1") return device::quit();
    download();
}

void ResourceUpdateManager::download()
{
    bar_->preLoadingType = PreLoadingBar::updating;
    // The addresses are given away here. store() and the failure callback find their entry in
    // wanted_ by file.realUrl instead, so that map has to stay filled until the end.
    list_->fileList(std::move(addresses_));
    list_->addCallBack({this, &ResourceUpdateManager::store}, {this, &ResourceUpdateManager::finish},
                       {bar_, &PreLoadingBar::updatePercent}, {this, [this](FileItem& file) { lost(wanted_[file.realUrl].url); }},
                       true);
    list_->load();
}

void ResourceUpdateManager::store(FileItem& file)
{
    // Files that still arrive after the first failure are not written.
    if (hasFailed_) return;
    const File& wanted = wanted_[file.realUrl];
    // The list may give its digests in capitals, so they are lowered before the comparison.
    if (md5(file.bytes) != lower(wanted.md5)) return file.refuse("its digest differs");
    if (!updates::store(wanted.url, file.bytes)) return file.refuse("it cannot be stored");
    Log::info("==needSavePath==" + wanted.url);
}

// The version comes last: a start between the two has nothing to fetch, and goes on here.
void ResourceUpdateManager::finish()
{
    const std::string list = URLConst::getLocalModifiedConfig(), config = URLConst::getLocalConfig();
    if (!updates::store(list, newest_)) return lost(list);
    // The version is changed in memory before the config is printed, so the stored copy carries
    // the new one.
    Resource::config.child("version").text(settings.CLIENTVERSION);
    if (!updates::store(config, asBytes(Resource::config.print()))) return lost(config);
    done_();
}

void ResourceUpdateManager::lost(const std::string& url)
{
    const std::string name = StringUtils::getFileNameExtByFullFilePath(url);
    fail("更新资源" + name + " error", name);
}

void ResourceUpdateManager::fail(const std::string& title, const std::string& fileName)
{
    // Several files can fail in one download. The first one cancels the rest, is reported and
    // appears on the bar; the others return here. Nothing resets the flag, so a new attempt needs
    // a new object.
    if (std::exchange(hasFailed_, true)) return;
    LoadManager::Instance().cancelAllLoad();
    Log::debug("the update stops at " + fileName);
    Analytics::reportError(title, fileName);
    bar_->failed(fileName, again_);
}
