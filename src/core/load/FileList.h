#pragma once
#include "core/load/FileItem.h"

// Loads one batch of files after the other. The first file that fails ends its batch: the others still
// report to `single`, but `all` never comes, and the list may be given the next batch at once.
//
//     list.fileList({"a.xml", "b.png"});
//     list.addCallBack({this, &PreLoad::loaded}, {this, &PreLoad::next});
//     list.load();
class FileList : public engine::Object {
public:
    using Progress = Callback<void(const std::string& fileName, int done, int total, double percent)>;

    void fileList(std::vector<std::string> urls);  // refused while a batch is loading
    void addCallBack(FileItem::Report single, Callback<void()> all = {}, Progress progress = {}, FileItem::Report error = {},
                     bool isByteLoad = false);  // with isByteLoad every file keeps its raw bytes
    void load();

private:
    void completed(FileItem& item);
    void failed(FileItem& item);
    void report(FileItem& item);

    std::vector<std::string> urls_;
    FileItem::Report single_, error_;
    Callback<void()> all_;
    Progress progress_;
    bool isByteLoad_ = false, working_ = false;
    int batch_ = 0;  // files of an earlier batch no longer reach the list
    int done_ = 0;
};
