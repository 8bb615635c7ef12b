#include "core/utils/FileUtil.h"

#include <fmt/format.h>

#include <charconv>
#include <optional>

#include "engine/io/Files.h"

namespace {

std::optional<std::string> pathOf(std::string_view address)
{
    address.remove_prefix(std::string_view("file:").size());
    if (address.starts_with("//")) address.remove_prefix(std::min(address.find('/', 2), address.size()));
    std::string path;
    for (size_t at = 0; at < address.size(); ++at) {
        uint8_t letter = uint8_t(address[at]);
        if (letter == '%') {
            const char* digits = address.data() + at + 1;
            if (at + 2 >= address.size() || std::from_chars(digits, digits + 2, letter, 16).ptr != digits + 2) return {};
            at += 2;
        }
        path += char(letter);
    }
    return path;
}

std::string fullPath(std::string_view path)
{
    const std::string escaped = FileUtil::escapePath(path);
    return engine::Path(escaped.starts_with('/') ? engine::Root::absolute : engine::Root::app, escaped).full();
}

}  // namespace

std::string FileUtil::escapeUrl(std::string_view url)
{
    std::string escaped(url);
    std::replace(escaped.begin(), escaped.end(), '\\', '/');
    return escaped;
}

std::string FileUtil::escapePath(std::string_view path)
{
    return escapeUrl(path.starts_with("file:") ? pathOf(path).value_or(std::string(path)) : path);
}

std::string FileUtil::url2Path(std::string_view url) { return fullPath(url); }

std::string FileUtil::path2Url(std::string_view path)
{
    std::string url = "file://";
    for (const char letter : fullPath(path)) {
        const bool isPlain = std::isalnum(uint8_t(letter)) || std::string_view("/-._~").find(letter) != std::string_view::npos;
        url += isPlain ? std::string(1, letter) : fmt::format("%{:02X}", uint8_t(letter));
    }
    return url;
}

std::string FileUtil::getDirectory(std::string_view path)
{
    const std::string escaped = escapeUrl(path);
    return escaped.substr(0, escaped.rfind('/') + 1);
}

std::string FileUtil::getExtension(std::string_view path)
{
    const std::string name = escapeUrl(path).substr(getDirectory(path).size());
    const size_t dot = name.rfind('.');
    return dot == name.npos ? "" : name.substr(dot + 1);
}

std::string FileUtil::getFileName(std::string_view path)
{
    const std::string escaped = escapeUrl(path);
    if (escaped.size() > 1 && escaped.ends_with('/')) {
        const std::string folder = escaped.substr(0, escaped.size() - 1);
        return folder.substr(getDirectory(folder).size());
    }
    const std::string name = escaped.substr(getDirectory(path).size());
    return name.substr(0, name.rfind('.'));
}
