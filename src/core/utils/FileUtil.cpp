/*
 * Converts between paths and "file:" addresses and cuts paths into folder, name and extension. The
 * conversions build on each other: path2Url() encodes what url2Path() gives, which first passes
 * through escapePath() and escapeUrl().
 */
#include "core/utils/FileUtil.h"

#include <charconv>
#include <optional>

#include "core/utils/StringUtils.h"
#include "engine/io/Transfer.h"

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
            // Both characters must be hex digits: "%4g" stops the parser after one, and the whole
            // address counts as damaged.
            if (at + 2 >= address.size() || std::from_chars(digits, digits + 2, letter, 16).ptr != digits + 2) return {};
            at += 2;
        }
        path += char(letter);
    }
    return path;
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
    // A damaged address is kept as plain text, with its prefix.
    return escapeUrl(path.starts_with("file:") ? pathOf(path).value_or(std::string(path)) : path);
}

std::string FileUtil::url2Path(std::string_view url)
{
    const std::string path = escapePath(url);
    return engine::Path(path.starts_with('/') ? engine::Root::absolute : engine::Root::app, path).full();
}

std::string FileUtil::path2Url(std::string_view path) { return "file://" + engine::Transfer::encode(url2Path(path)); }

std::string FileUtil::getDirectory(std::string_view path)
{
    const std::string escaped = escapeUrl(path);
    // Without a slash rfind() gives npos, and adding 1 makes it 0, so the result is empty.
    return escaped.substr(0, escaped.rfind('/') + 1);
}

std::string FileUtil::getExtension(std::string_view path)
{
    const std::string name = StringUtils::getFileNameExtByFullFilePath(path);
    const size_t dot = name.rfind('.');
    return dot == name.npos ? "" : name.substr(dot + 1);
}

std::string FileUtil::getFileName(std::string_view path)
{
    // A lone "/" is not taken for a folder, since cutting its slash would leave nothing.
    const bool isFolder = path.size() > 1 && (path.ends_with('/') || path.ends_with('\\'));
    if (isFolder) return StringUtils::getFileNameExtByFullFilePath(path.substr(0, path.size() - 1));
    return StringUtils::getFileName(path);
}
