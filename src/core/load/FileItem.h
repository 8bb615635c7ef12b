#pragma once
#include "core/load/LoadConfig.h"
#include "core/names.h"
#include "engine/base/Clock.h"
#include "engine/gpu/Texture.h"
#include "engine/io/Files.h"

struct LoadOptions {
    bool isDecrypt = false;  // see LoadConfig.h
    int32_t priority = 0;
    LoadConst::Type loadType = LoadConst::RES_TEXT;
    bool isSendCookie = true;
};

// One file asked of the loader, and what came of it. The extension decides which of the three results
// it has: ".xml" a document, ".png" and ".jpg" a picture, anything else its bytes.
struct FileItem : engine::Object {
    using Report = Callback<void(FileItem&)>;

    FileItem(std::string url, const LoadOptions& options);

    Xml xml;
    engine::Picture picture;
    Bytes bytes;

    // For onComplete, when what has come is of no use. The file then counts as failed: an updated copy makes way
    // for the packaged file, any other goes to onError.
    void refuse(std::string why) { refusal = std::move(why); }
    std::string refusal;

    std::string realUrl;            // as it was asked for
    std::string loadUrl;            // where it is read from: an address, or a name below `root`
    std::string fileName, fileExt;  // "lang" and "xml" of "assets/lang.xml"; both "" without a "."
    std::string fileFullName() const { return fileName + "." + fileExt; }
    engine::Root root = engine::Root::app;
    bool isRemote() const { return loadUrl.starts_with("http://") || loadUrl.starts_with("https://"); }
    bool isUpdated() const { return root == engine::Root::storage; }

    LoadOptions options;
    LoadConst::Type type;
    LoadConst::Status status = LoadConst::LOAD;
    int32_t reloadNum = 0;                                    // how often it was fetched again
    double bytesLoaded = 0, bytesTotal = 0;                   // as last reported to onProgress
    double startTime = engine::Clock::now(), loadTime = NaN;  // ms, the second from asking to completion
    Report onComplete, onError, onProgress;

    std::string toString() const;  // for the log

    static std::string addTimestamp(const std::string& url) { return url.substr(0, url.find("?t=")); }  // cuts it off
    static std::string addVersion(const std::string& url, const std::string& version)
    {
        return addTimestamp(url) + "?t=" + version;
    }
};
