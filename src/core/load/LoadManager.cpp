/*
 * Fetches files through a set of slots, each with its own transfer, and keeps the rest waiting by
 * priority. loadFile hands an item to start, the transfer's end leads through decode to finish,
 * and finish either reports success or passes the reason to fail. fail may start the same item
 * again; otherwise it reports the error. Both ends call loadNextFile, which moves one waiting item
 * into an idle slot.
 */
#include "core/load/LoadManager.h"

#include <algorithm>

#include "core/load/ResourceDecode.h"
#include "core/load/updates.h"
#include "core/log/Log.h"

using namespace LoadConst;

namespace {

const int RELOADNUM = 3;
// fail compares the reason with this text to decide whether to fetch again, so it is more than a
// message.
const char* const RES_XML_ERROR = "xml file parse error";

// What a network that wants a sign-in gives for every address.
bool isWebPage(const Xml& root) { return root.name() == "html" || root.name() == "HTML"; }

// Makes of a file's bytes what its kind asks for; gives the reason when that fails.
std::string decode(FileItem& item)
{
    if (item.bytes.empty()) return "file size is null";
    if (item.options.isDecrypt && LoadConfig::LOAD_MODE == MD5_LOAD) ResourceDecode::decryptResource(item.bytes);
    if (item.type == RES_DISPLAY) {
        item.picture = engine::Picture::decode(item.bytes);
        if (item.picture.empty()) return "ioError";
    }
    if (item.type == RES_TEXT && item.fileExt == "xml") {
        item.xml = Xml::parse(engine::asText(item.bytes));
        // A sign-in page can parse without error, so its root has to be checked as well.
        if (!item.xml || isWebPage(item.xml)) return RES_XML_ERROR;
    }
    return "";
}

}  // namespace

LoadManager& LoadManager::Instance()
{
    static LoadManager& one = *new LoadManager();  // never freed: what a callback holds may be gone before it at exit
    return one;
}

LoadManager::LoadManager()
{
    // The callbacks keep the address of their slot, so slots_ must not move its elements
    // afterwards.
    for (Slot& slot : slots_) {
        slot.transfer.onProgress = [&slot](double loaded, double total) {
            FileItem& item = *slot.item;
            item.bytesLoaded = loaded;
            item.bytesTotal = total;
            item.onProgress(item);
        };
        slot.transfer.onDone = [this, &slot](Bytes& bytes) {
            slot.item->bytes = std::move(bytes);
            finish(slot, decode(*slot.item));
        };
        slot.transfer.onFail = [this, &slot](const std::string& why) {
            Log::error(why);
            // This reason is not the one that fail fetches again for, so a broken transfer of a
            // packaged or remote file goes straight to onError.
            finish(slot, "ioError");
        };
    }
}

Ref<FileItem> LoadManager::loadFile(std::string url, FileItem::Report complete, FileItem::Report progress, FileItem::Report error,
                                    const LoadOptions& options)
{
    auto item = make<FileItem>(std::move(url), options);
    // Set before start or fail, because an unknown type reports its error before loadFile returns.
    item->onComplete = std::move(complete);
    item->onProgress = std::move(progress);
    item->onError = std::move(error);
    if (item->type == RES_UNKNOWN)
        fail(item, "unKnown file type ");
    else
        start(item);
    return item;
}

// Drops waiting files without calling them back. Those already in a slot run on to their end, and
// the same holds for cancelAllLoad.
void LoadManager::clearLoadBy(std::string_view partOfUrl)
{
    std::erase_if(waiting_, [&](const auto& entry) {
        FileItem& item = *entry.second;
        bool meant = item.realUrl.find(partOfUrl) != std::string::npos;
        if (meant) item.status = CANCEL;
        return meant;
    });
}

void LoadManager::cancelAllLoad() { waiting_.clear(); }

LoadManager::Slot* LoadManager::idleSlot()
{
    auto found = std::find_if(slots_.begin(), slots_.end(), [](const Slot& slot) { return !slot.item; });
    return found == slots_.end() ? nullptr : &*found;
}

void LoadManager::start(const Ref<FileItem>& item)
{
    item->status = LOAD;
    item->bytesLoaded = item->bytesTotal = 0;
    Slot* slot = idleSlot();
    if (!slot) {
        waiting_.emplace(item->options.priority, item);
        return;
    }
    // Must be set before get: the transfer's callbacks reach the item through the slot, and a slot
    // without an item counts as idle.
    slot->item = item;
    slot->transfer.usesCookies = item->options.isSendCookie;
    if (item->isRemote())
        slot->transfer.get(item->loadUrl);
    else
        slot->transfer.get(engine::Path(item->root, item->loadUrl));
}

void LoadManager::loadNextFile()
{
    if (waiting_.empty() || !idleSlot()) return;
    start(waiting_.extract(waiting_.begin()).mapped());
}

void LoadManager::finish(Slot& slot, std::string failure)
{
    Ref<FileItem> item = slot.item;
    engine::Finally idle([&] { slot.item = nullptr; });  // only now: what a callback asks for takes another slot
    if (failure.empty()) {
        item->status = COMPLETE;
        item->loadTime = engine::Clock::now() - item->startTime;
        guard("load", [&] { item->onComplete(*item); });
        // onComplete may have called refuse, which turns success into failure here. The text is
        // taken out, so that a second fetch of this item is not judged by the first.
        failure = std::exchange(item->refusal, "");
    }
    if (!failure.empty()) return fail(item, failure);
    loadNextFile();
}

void LoadManager::fail(const Ref<FileItem>& item, const std::string& why)
{
    if (item->isUpdated()) {  // it would hide the packaged file for ever
        Log::error("an updated copy is dropped", why + ":" + item->toString());
        updates::drop(item->loadUrl);
        // From now on isUpdated is false, so this detour is taken once and the packaged file then
        // fails like any other. It does not count towards reloadNum.
        item->root = engine::Root::app;
        return start(item);
    }
    const bool damaged = why == RES_XML_ERROR;  // perhaps on its way
    // A document that stays damaged is fetched four times in all: reloadNum goes from 0 to 3, and
    // the next failure is reported.
    if (damaged && item->reloadNum < RELOADNUM) {
        ++item->reloadNum;
        item->loadUrl = FileItem::addTimestamp(item->loadUrl);
        Log::error("重新加载");
        Log::error(why + ":" + item->toString());
        return start(item);
    }
    item->status = ERROR;
    Log::error(damaged ? "超过尝试次数" : "加载错误");
    Log::error(why + ":" + item->toString());
    guard("load", [&] { item->onError(*item); });
    loadNextFile();
}
