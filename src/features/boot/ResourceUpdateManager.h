#pragma once
#include "core/load/FileList.h"
#include "features/boot/PreLoadingBar.h"
#include "features/platform/PlatformAne.h"

// Brings the resources of a phone up to date: fetches what the content server has anew, after asking where that may
// cost money, and stores it in place of the packaged files. An object is one attempt.
class ResourceUpdateManager : public engine::Object {
public:
    static bool isNeedDeleteCatchResource();  // what earlier updates stored is out of date
    static bool isNeedUpdateResource();

    explicit ResourceUpdateManager(Ref<PreLoadingBar> bar) : bar_(std::move(bar)) {}
    void startUpdate(Callback<void()> done, Callback<void()> again);  // again: the player's tap after a failure

private:
    void loadList(const std::string& url, FileItem::Report read, Callback<void()> next, const std::string& failure);
    void readLocal(FileItem& local);
    void loadNewest();
    void compare(FileItem& newest);
    void ask();
    void answered(const PlatformAne::StatusEvent& event);
    void download();
    void store(FileItem& file);
    void finish();
    void lost(const std::string& url);
    void fail(const std::string& title, const std::string& fileName);

    Ref<PreLoadingBar> bar_;
    Ref<FileList> list_ = make<FileList>();
    Callback<void()> done_, again_;
    bool hasFailed_ = false;

    struct File {
        std::string url, md5;
    };
    std::map<std::string, std::string> known_;  // digests of what is there, by url
    std::map<std::string, File> wanted_;        // by address
    std::vector<std::string> addresses_;        // of those, in the order of the list
    double size_ = 0;                           // of those, in bytes
    Bytes newest_;                              // the list of the content server
};
