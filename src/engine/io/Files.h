#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/io/bytes.h"

namespace engine {

enum class Root { app, storage, absolute };

// A file's place: a root and a name below it. "\" counts as "/". A name that leaves its root, or holds
// control characters, makes a path that is not valid and that every operation refuses: texts of the
// server become file names everywhere.
class Path {
public:
    Path(Root root, std::string_view name);

    bool valid() const { return valid_; }
    bool isRoot() const { return name_.empty(); }
    Root root() const { return root_; }
    const std::string& name() const { return name_; }
    Path operator/(std::string_view below) const;
    std::string full() const;  // for the system; empty when not valid

private:
    Root root_;
    std::string name_;
    bool valid_;
};

// Failures answer false or nothing, with one log line where they are a surprise.
namespace files {

inline constexpr const char* unfinished = ".part";  // behind the name of a file while write() is at it

void setRoots(std::string app, std::string storage);  // existing folders; the program calls this first

bool exists(const Path& path);
bool isFolder(const Path& path);
std::optional<Bytes> read(const Path& path);
std::optional<std::string> readText(const Path& path);
bool write(const Path& path, std::span<const uint8_t> bytes);  // beside, then renamed; makes the folders
bool flush(const Path& path);                                  // to the disk: it outlasts a loss of power
bool remove(const Path& path);                                 // a file, or a folder with all below; never a root
bool move(const Path& from, const Path& to);
bool copy(const Path& from, const Path& to);
std::vector<std::string> list(const Path& folder);  // names, in name order
// Files below, as names relative to the folder; follows no links. With an extension only those that have it, in either case.
// A filter decides instead of it, also which folders are entered.
std::vector<std::string> listAll(const Path& folder, std::string_view extension = "",
                                 const std::function<bool(const Path&)>& filter = {});

}  // namespace files
}  // namespace engine
