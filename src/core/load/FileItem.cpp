#include "core/load/FileItem.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/system/device.h"

using namespace LoadConst;

namespace {

template <size_t n> bool among(const std::string& name, const char* const (&names)[n])
{
    return std::find(names, names + n, name) != names + n;
}

}  // namespace

FileItem::FileItem(std::string url, Type kind) : realUrl(std::move(url)), loadUrl(realUrl), type(kind)
{
    size_t from = realUrl.rfind('/') + 1, dot = realUrl.rfind('.');
    if (dot != realUrl.npos) {
        if (dot > from) fileName = realUrl.substr(from, dot - from);
        fileExt = realUrl.substr(dot + 1);
    }
    if (type != RES_BYTEARRAY && among(fileExt, {"xml", "txt", "img", "res", "lua", "md5"})) type = RES_TEXT;
    if (type != RES_BYTEARRAY && among(fileExt, {"png", "jpg"})) type = RES_DISPLAY;

    // An updated copy stands in for the packaged file.
    if (engine::device::isMobile() && engine::files::exists({engine::Root::storage, realUrl})) root = engine::Root::storage;
    if (type == RES_BYTEARRAY || among(fileExt, {"xml", "txt", "lua", "md5"})) loadUrl = loadUrl.substr(0, loadUrl.find("?t="));
}

std::string FileItem::toString() const
{
    return fmt::format("File[url:{},status:{},loadTime:{},reloadNum:{}]", realUrl, int(status), toText(loadTime), reloadNum);
}
