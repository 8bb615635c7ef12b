/*
 * Asks LoadManager for all files of a batch and counts those that complete, until the last one
 * calls all_ or a failure ends the batch. fileList and addCallBack must come before load, which
 * ties each report to the current batch number. A new list raises that number, so late files of
 * the old one are ignored.
 */
#include "core/load/FileList.h"

#include <algorithm>
#include <cmath>

#include "core/load/LoadManager.h"
#include "core/log/Log.h"

using namespace LoadConst;

void FileList::fileList(std::vector<std::string> urls)
{
    if (working_) return Log::error("set list error");
    urls_ = std::move(urls);
    done_ = 0;
    ++batch_;
}

void FileList::addCallBack(FileItem::Report single, Callback<void()> all, Progress progress, FileItem::Report error,
                           bool isByteLoad)
{
    single_ = std::move(single);
    all_ = std::move(all);
    progress_ = std::move(progress);
    error_ = std::move(error);
    isByteLoad_ = isByteLoad;
}

void FileList::load()
{
    if (working_) return Log::error("list load error");
    if (urls_.empty()) return all_();
    working_ = true;
    auto ofThisBatch = [this](auto report) {
        return FileItem::Report(this, [this, report, batch = batch_](FileItem& item) {
            if (batch == batch_) (this->*report)(item);
        });
    };
    for (const std::string& url : urls_)
        LoadManager::Instance().loadFile(url, ofThisBatch(&FileList::completed), ofThisBatch(&FileList::report),
                                         ofThisBatch(&FileList::failed), {.loadType = isByteLoad_ ? RES_BYTEARRAY : RES_TEXT});
}

void FileList::completed(FileItem& item)
{
    guard("load", [&] { single_(item); });
    if (!item.refusal.empty()) return;  // it comes again, or fails
    if (++done_ == int(urls_.size())) {
        // Cleared before all_, which may hand over and load the next batch.
        working_ = false;
        guard("load", [&] { all_(); });
    }
    report(item);  // with the counts of the next batch, when there is one already
}

void FileList::failed(FileItem& item)
{
    working_ = false;
    Log::error("load file error");
    error_(item);
}

void FileList::report(FileItem& item)
{
    if (!progress_ || urls_.empty()) return;
    double total = double(urls_.size());
    double ofFile = item.bytesTotal > 0 ? std::floor(item.bytesLoaded / item.bytesTotal * 100) : 0;
    // The file reported counts as one of done_, hence the minus one. When the second of four has
    // come, this is 25, its own 100 / 4 adds 25, and 50 is shown.
    double ofDone = std::max(0.0, std::trunc((done_ - 1) / total * 100));
    progress_(item.fileName, std::min(done_, int(total)), int(total), std::min(100.0, std::ceil(ofDone + ofFile / total)));
}
