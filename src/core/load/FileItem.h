#pragma once
#include "core/names.h"
#include "engine/base/Clock.h"
#include "engine/gpu/Texture.h"
#include "engine/io/Files.h"

namespace LoadConst {
enum Type { RES_TEXT = 1, RES_DISPLAY = 2, RES_BYTEARRAY = 4 };
enum Status { LOAD = 0, COMPLETE = 2, ERROR, CANCEL };
}  // namespace LoadConst

// One file asked of the loader, and what came of it. The extension decides which of the three results
// it has: ".xml" a document, ".png" and ".jpg" a picture, anything else its bytes.
struct FileItem : engine::Object {
    using Report = Callback<void(FileItem&)>;

    FileItem(std::string url, LoadConst::Type type);

    Xml xml;
    engine::Picture picture;
    Bytes bytes;

    std::string realUrl;            // as it was asked for
    std::string loadUrl;            // where it is read from: an address, or a name below `root`
    std::string fileName, fileExt;  // "lang" and "xml" of "assets/lang.xml"; both "" without a "."
    std::string fileFullName() const { return fileName + "." + fileExt; }
    engine::Root root = engine::Root::app;

    LoadConst::Type type;
    LoadConst::Status status = LoadConst::LOAD;
    int32_t priority = 0;
    int32_t reloadNum = 0;                                    // how often it was fetched again
    double bytesLoaded = 0, bytesTotal = 0;                   // as last reported to onProgress
    double startTime = engine::Clock::now(), loadTime = NaN;  // ms, the second from asking to completion
    Report onComplete, onError, onProgress;

    std::string toString() const;  // for the log
};
