/*
 * Reads, writes, moves and lists files by Path, a cleaned name below one of three root folders.
 * Each name passes clean() when its Path is made, and full() joins it to its root; a refused name
 * gives an empty text there. The operations that change something ask mayChange() first, so a root
 * or a refused path is left alone. setRoots() has to come before paths below the app and storage
 * roots are used, since their folders are empty until then.
 */
#include "engine/io/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>

#include "engine/base/log.h"

namespace fs = std::filesystem;

namespace engine {
namespace {

std::string& rootFolder(Root root)
{
    static std::string folders[3];
    return folders[int(root)];
}

// The name with single "/" and without "." and ".."; nothing when it is refused.
std::optional<std::string> clean(std::string_view name)
{
    std::vector<std::string_view> parts;
    for (size_t at = 0; at <= name.size();) {
        // Without a further separator the part reaches to the end of the name, and the step past
        // it ends the loop.
        size_t end = std::min(name.find_first_of("/\\", at), name.size());
        std::string_view part = name.substr(at, end - at);
        at = end + 1;
        if (std::any_of(part.begin(), part.end(), [](unsigned char letter) { return letter < 0x20 || letter == 0x7F; }))
            return {};
        if (part.empty() || part == ".") continue;
        // ".." takes back the part before it, so "a/b/../c" becomes "a/c", while "a/../../b" is
        // refused because nothing is left to take back.
        if (part != "..")
            parts.push_back(part);
        else if (parts.empty())
            return {};
        else
            parts.pop_back();
    }
    std::string cleaned;
    for (std::string_view part : parts) cleaned.append(cleaned.empty() ? "" : "/").append(part);
    return cleaned;
}

// Compares the places, not the roots: an absolute path and one below the storage folder can be the
// same file. Two refused paths are not the same, though both are empty.
bool isSame(const Path& from, const Path& to) { return from.valid() && from.full() == to.full(); }
bool mayChange(const Path& path) { return !path.isRoot() && !path.full().empty(); }

bool within(const fs::path& inner, const fs::path& outer)
{
    // Compares part by part, not letter by letter: "/a/b" lies in "/a", but "/ab" does not. A path
    // also lies within itself.
    return std::mismatch(outer.begin(), outer.end(), inner.begin(), inner.end()).first == outer.end();
}

bool flush(const std::string& place)
{
    // Reading rights are enough for fsync(), and a folder can be opened this way too.
    const int file = ::open(place.c_str(), O_RDONLY);
    const bool isDone = file >= 0 && ::fsync(file) == 0;
    if (file >= 0) ::close(file);
    return isDone;
}

// Makes room for a file or folder that is about to come from elsewhere. What lies in one another stays as it is.
bool makeWay(const Path& from, const Path& to)
{
    std::error_code error;
    if (!files::exists(from) || !mayChange(to)) return false;
    // Must come before the removal: if the target held the source, removing it would delete what
    // is to be moved. The other way round, a folder would be copied into itself.
    if (within(from.full(), to.full()) || within(to.full(), from.full())) return false;
    // What was at the target is gone from here on, even if the move or copy then fails. The result
    // does not matter, as there is often nothing to remove.
    files::remove(to);
    fs::create_directories(fs::path(to.full()).parent_path(), error);
    return !error;
}

}  // namespace

Path::Path(Root root, std::string_view name) : root_(root)
{
    auto cleaned = clean(name);
    valid_ = cleaned.has_value();
    if (valid_)
        name_ = std::move(*cleaned);
    else
        log("refused a file name that leaves its folder or holds control characters");
}

Path Path::operator/(std::string_view below) const
{
    // The lower name is cleaned by itself before it is joined, so its ".." cannot climb out of
    // this path: "a" / "../b" is refused, although "a/../b" as one name is not. An empty name or
    // "." gives this path again.
    Path path(root_, below);
    path.valid_ = path.valid_ && valid_;
    if (!name_.empty()) path.name_ = path.name_.empty() ? name_ : name_ + "/" + path.name_;
    return path;
}

std::string Path::full() const
{
    if (!valid_) return "";
    if (root_ == Root::absolute) return "/" + name_;
    const std::string& folder = rootFolder(root_);
    // A root that is not set stays empty even with a name behind it; otherwise the name would turn
    // into a place below "/".
    return folder.empty() || name_.empty() ? folder : folder + "/" + name_;
}

namespace files {

void setRoots(std::string app, std::string storage)
{
    rootFolder(Root::app) = std::move(app);
    rootFolder(Root::storage) = std::move(storage);
}

bool exists(const Path& path)
{
    std::error_code error;
    return fs::exists(path.full(), error);
}

bool isFolder(const Path& path)
{
    std::error_code error;
    return fs::is_directory(path.full(), error);
}

std::optional<Bytes> read(const Path& path)
{
    std::error_code error;
    // A missing file or a folder ends here without a log line; one that is there but fails to be
    // read gets one.
    if (!fs::is_regular_file(path.full(), error)) return {};
    std::ifstream file(path.full(), std::ios::binary);
    Bytes bytes(fs::file_size(path.full(), error));
    if (error || !file.read(reinterpret_cast<char*>(bytes.data()), std::streamsize(bytes.size()))) {
        log("cannot read " + path.full());
        return {};
    }
    return bytes;
}

std::optional<std::string> readText(const Path& path)
{
    auto bytes = read(path);
    if (!bytes) return {};
    return std::string(asText(*bytes));
}

bool write(const Path& path, std::span<const uint8_t> bytes)
{
    if (!mayChange(path)) return false;
    const std::string beside = path.full() + unfinished;
    std::error_code error;
    fs::create_directories(fs::path(beside).parent_path(), error);
    std::ofstream file(beside, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    // Closing writes out what the stream still holds, so only after it does the state of the
    // stream tell whether all bytes were taken.
    file.close();
    const bool isWhole = file && engine::flush(beside);  // else the new name may reach the disk before the bytes
    // The rename replaces an older file in one step, so a reader finds either the old content or
    // the new. It needs both names on one file system, which is why the unfinished file lies in
    // the same folder.
    if (isWhole) fs::rename(beside, path.full(), error);
    if (isWhole && !error) return true;
    log("cannot write " + path.full());
    fs::remove(beside, error);
    return false;
}

bool flush(const Path& path) { return engine::flush(path.full()); }

bool remove(const Path& path)
{
    std::error_code error;
    if (!mayChange(path)) return false;
    // False also when there was nothing to remove. The count alone is not enough, since on failure
    // it is the largest number instead of 0.
    return fs::remove_all(path.full(), error) > 0 && !error;
}

bool move(const Path& from, const Path& to)
{
    std::error_code error;
    // Has to come before makeWay(), which refuses a place that lies within itself.
    if (isSame(from, to)) return true;
    if (!mayChange(from) || !makeWay(from, to)) return false;
    fs::rename(from.full(), to.full(), error);
    return !error;
}

bool copy(const Path& from, const Path& to)
{
    std::error_code error;
    if (isSame(from, to)) return true;
    if (!makeWay(from, to)) return false;
    fs::copy(from.full(), to.full(), fs::copy_options::recursive, error);
    return !error;
}

std::vector<std::string> list(const Path& folder)
{
    std::vector<std::string> names;
    std::error_code error;
    // An error ends the loop, and the names found until then are returned; a folder that cannot be
    // opened gives an empty list.
    for (fs::directory_iterator entry(folder.full(), error), end; !error && entry != end; entry.increment(error))
        names.push_back(entry->path().filename().string());
    std::sort(names.begin(), names.end());
    return names;
}

std::vector<std::string> listAll(const Path& folder, std::string_view extension, const std::function<bool(const Path&)>& filter)
{
    const auto isOfExtension = [&](const std::string& ends) {
        const auto same = [](char a, char b) { return std::tolower(uint8_t(a)) == std::tolower(uint8_t(b)); };
        // The extension is given without its dot, which is skipped in the file's own: "png" fits
        // ".PNG". A file without an extension fits only when none is asked for.
        return extension.empty() ||
               (!ends.empty() && std::equal(ends.begin() + 1, ends.end(), extension.begin(), extension.end(), same));
    };
    std::vector<std::string> names;
    std::error_code error;
    const auto options = fs::directory_options::skip_permission_denied;
    for (fs::recursive_directory_iterator entry(folder.full(), options, error), end; !error && entry != end;
         entry.increment(error)) {
        // Looks at the link itself, not at its target, so a link counts neither as a file nor as a
        // folder below.
        const fs::file_status kind = entry->symlink_status();
        const std::string name = entry->path().lexically_relative(folder.full()).string();
        const bool isWanted = filter ? filter(folder / name) : isOfExtension(entry->path().extension().string());
        if (fs::is_regular_file(kind) && isWanted) names.push_back(name);
        // Only a filter can close a folder. The extension must not, since folders seldom have the
        // one that is looked for.
        if (fs::is_directory(kind) && filter && !isWanted) entry.disable_recursion_pending();
    }
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace files
}  // namespace engine
