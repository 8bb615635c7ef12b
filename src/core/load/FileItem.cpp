/*
 * Settles, when a file is asked for, what kind it is and where it is read from. The constructor
 * splits the name, lets the extension correct the kind and then chooses the address, through
 * placeOfMarked for files with isDecrypt. Last, a local file for which an updated copy exists is
 * switched to the storage root.
 */
#include "core/load/FileItem.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/load/updates.h"
#include "engine/io/digest.h"

using namespace LoadConst;

namespace {

template <size_t n> bool among(const std::string& name, const char* const (&names)[n])
{
    return std::find(names, names + n, name) != names + n;
}

std::string placeOfMarked(const std::string& url)
{
    using namespace LoadConfig;
    if (LOAD_MODE == NORMAL_LOAD) return RES_ROOT_PATH + FileItem::addTimestamp(url);
    const bool isAdded = url.find(ADD_PATH) != url.npos;
    if (!isAdded && url.find(UPDATE_PATH) == url.npos) return url;
    const std::string digest = engine::md5(engine::asBytes(url));
    // The precision .2 keeps two characters of the digest as a folder: one that begins with "3f"
    // lies in "assets/res/3f/" under its full digest, without an extension.
    const std::string place =
        fmt::format("{}{}/{:.2}/{}", RES_ROOT_PATH, isAdded ? MD5_ADD_PATH : MD5_UPDATE_PATH, digest, digest);
    const auto version = RESOURCE_LIST.find(url);
    return isAdded && version != RESOURCE_LIST.end() ? FileItem::addVersion(place, version->second) : place;
}

}  // namespace

FileItem::FileItem(std::string url, const LoadOptions& asked)
    : realUrl(std::move(url)), loadUrl(realUrl), options(asked), type(asked.loadType)
{
    // In "assets/lang.xml" from is 7 and dot 11, which gives "lang" and "xml". Without a slash
    // npos + 1 wraps to 0.
    size_t from = realUrl.rfind('/') + 1, dot = realUrl.rfind('.');
    if (dot != realUrl.npos) {
        if (dot > from) fileName = realUrl.substr(from, dot - from);
        fileExt = realUrl.substr(dot + 1);
    }
    // Raw bytes asked for explicitly win over the extension.
    if (type != RES_BYTEARRAY && among(fileExt, {"xml", "txt", "img", "res", "lua", "md5"})) type = RES_TEXT;
    if (type != RES_BYTEARRAY && among(fileExt, {"png", "jpg"})) type = RES_DISPLAY;
    if (options.isDecrypt && fileName.empty()) type = RES_UNKNOWN;

    if (options.isDecrypt)
        loadUrl = placeOfMarked(realUrl);
    else if (type == RES_BYTEARRAY || among(fileExt, {"xml", "txt", "lua", "md5"}))
        loadUrl = addTimestamp(realUrl);
    if (isRemote() || type == RES_UNKNOWN) return;
    loadUrl = addTimestamp(loadUrl);  // a version means something to a server only
    if (updates::has(loadUrl)) root = engine::Root::storage;
}

std::string FileItem::toString() const
{
    return fmt::format("File[url:{},status:{},loadTime:{},reloadNum:{}]", realUrl, int(status), toText(loadTime), reloadNum);
}
