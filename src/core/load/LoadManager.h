#pragma once
#include <array>
#include <map>

#include "core/load/FileItem.h"
#include "engine/io/Transfer.h"

// Every data file comes through here: from the package (on phones from its updated copy in the storage,
// when there is one) or over http. At most three files load at a time; the others wait, highest
// priority first. Nothing is kept: who may ask twice for a file remembers what is on its way.
//
//     LoadManager::Instance().loadFile(URLConst::getStory(id), {this, loaded});
class LoadManager {
public:
    static LoadManager& Instance();

    // Reports once, to one of the two, unless `complete` refuses the file. Only RES_UNKNOWN fails inside this call.
    Ref<FileItem> loadFile(std::string url, FileItem::Report complete, FileItem::Report progress = {},
                           FileItem::Report error = {}, const LoadOptions& options = {});

    // Files that still wait are forgotten; nobody is told.
    void clearLoadBy(std::string_view partOfUrl);
    void cancelAllLoad();

private:
    struct Slot {
        Ref<FileItem> item;  // none when idle
        engine::Transfer transfer;
    };

    LoadManager();
    Slot* idleSlot();
    void start(const Ref<FileItem>& item);
    void loadNextFile();
    void finish(Slot& slot, std::string failure);
    void fail(const Ref<FileItem>& item, const std::string& why);

    std::array<Slot, 3> slots_;
    std::multimap<int32_t, Ref<FileItem>, std::greater<>> waiting_;  // by priority, equals as they came
};
