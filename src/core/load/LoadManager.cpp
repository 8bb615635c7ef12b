#include "core/load/LoadManager.h"

#include <algorithm>

#include "core/log/Log.h"

using namespace LoadConst;

namespace {

const int RELOADNUM = 3;
const char* const RES_XML_ERROR = "xml file parse error";
const char* const RES_EMPTY = "file size is null";

// Makes of a file's bytes what its kind asks for; gives the reason when that fails.
std::string decode(FileItem& item)
{
    if (item.bytes.empty()) return RES_EMPTY;
    if (item.type == RES_DISPLAY) {
        item.picture = engine::Picture::decode(item.bytes);
        if (item.picture.empty()) return "ioError";
    }
    if (item.type == RES_TEXT && item.fileExt == "xml") {
        item.xml = Xml::parse(engine::asText(item.bytes));
        if (!item.xml) return RES_XML_ERROR;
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
            finish(slot, "ioError");
        };
    }
}

Ref<FileItem> LoadManager::loadFile(std::string url, FileItem::Report complete, FileItem::Report progress, FileItem::Report error,
                                    int32_t priority, Type type)
{
    auto item = make<FileItem>(std::move(url), type);
    item->onComplete = std::move(complete);
    item->onProgress = std::move(progress);
    item->onError = std::move(error);
    item->priority = priority;
    start(item);
    return item;
}

void LoadManager::clearLoadBy(std::string_view partOfUrl)
{
    std::erase_if(waiting_, [&](const Ref<FileItem>& item) {
        bool meant = item->realUrl.find(partOfUrl) != std::string::npos;
        if (meant) item->status = CANCEL;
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
    Slot* slot = idleSlot();
    if (!slot) {
        auto behind = std::find_if(waiting_.begin(), waiting_.end(), [&](auto& one) { return one->priority < item->priority; });
        waiting_.insert(behind, item);
        return;
    }
    slot->item = item;
    if (item->loadUrl.starts_with("http://") || item->loadUrl.starts_with("https://"))
        slot->transfer.get(item->loadUrl);
    else
        slot->transfer.get(engine::Path(item->root, item->loadUrl));
}

void LoadManager::loadNextFile()
{
    if (waiting_.empty() || !idleSlot()) return;
    Ref<FileItem> next = waiting_.front();
    waiting_.erase(waiting_.begin());
    start(next);
}

void LoadManager::finish(Slot& slot, const std::string& failure)
{
    Ref<FileItem> item = slot.item;
    engine::Finally idle([&] { slot.item = nullptr; });  // only now: what a callback asks for takes another slot
    if (!failure.empty()) return fail(item, failure);
    item->status = COMPLETE;
    item->loadTime = engine::Clock::now() - item->startTime;
    guard("load", [&] { item->onComplete(*item); });
    loadNextFile();
}

void LoadManager::fail(const Ref<FileItem>& item, const std::string& why)
{
    bool damaged = why == RES_XML_ERROR;                                         // perhaps on its way
    if (item->root == engine::Root::storage && (damaged || why == RES_EMPTY)) {  // it would hide the packaged file for ever
        engine::files::remove({item->root, item->realUrl});
        item->root = engine::Root::app;
        return start(item);
    }
    if (damaged && item->reloadNum < RELOADNUM) {
        ++item->reloadNum;
        item->bytesLoaded = item->bytesTotal = 0;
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
