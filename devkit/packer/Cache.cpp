/*
 * Keeps the results of jobs as one file for each key, so a key must do as a file name. `keep`
 * writes the number of files and then the digest, size and bytes of each; `find` reads them in the
 * same order, so the two must change together. `find` also renews the time of the entry, by which
 * `trim` decides what goes. Without a folder, `find` finds nothing and `keep` does nothing.
 */
#include "devkit/packer/Cache.h"

#include <algorithm>
#include <cstdlib>

#include "devkit/packer/files.h"
#include "engine/io/digest.h"

namespace fs = std::filesystem;

Cache::Cache()
{
    // A variable that is set but empty counts as not set.
    const char *caches = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
    if (caches && *caches)
        folder_ = fs::path(caches) / "card-company-packer";
    else if (home && *home)
        folder_ = fs::path(home) / ".cache/card-company-packer";
}

std::optional<std::vector<Bytes>> Cache::find(const std::string& key) const
{
    if (folder_.empty()) return {};
    std::string entry;
    try {
        entry = readText(folder_ / key);
    } catch (const std::runtime_error&) {
        return {};
    }
    engine::Reader in(engine::asBytes(entry));
    std::vector<Bytes> files;
    for (int left = in.u8(); left > 0; --left) {
        const std::string digest = in.text();
        const auto file = in.raw(in.u32());
        // One damaged file spoils the whole entry, as the files of a job belong together.
        if (engine::md5(file) != digest) return {};
        files.emplace_back(file.begin(), file.end());
    }
    // An entry without files, or with bytes left over, counts as not found.
    if (files.empty() || in.left() > 0) return {};
    std::error_code ignored;
    // Marks the entry as just used. If that fails, the files are still good.
    fs::last_write_time(folder_ / key, fs::file_time_type::clock::now(), ignored);
    return files;
}

void Cache::keep(const std::string& key, const std::vector<Bytes>& files) const
{
    if (folder_.empty()) return;
    engine::Writer entry;
    entry.u8(uint8_t(files.size()));
    for (const Bytes& file : files) entry.text(engine::md5(file)).u32(uint32_t(file.size())).raw(file);
    try {
        writeWhole(folder_ / key, entry.bytes());
    } catch (const std::runtime_error&) {}
}

void Cache::trim() const
{
    struct Entry {
        fs::path path;
        fs::file_time_type used;
        uintmax_t size;
    };
    std::vector<Entry> entries;
    std::error_code error;
    for (const auto& file : fs::directory_iterator(folder_, error)) {
        Entry entry{file.path(), file.last_write_time(error), file.file_size(error)};
        if (!error) entries.push_back(entry);  // or another packer has just removed it
    }
    // The latest used come first.
    std::ranges::sort(entries, std::greater(), &Entry::used);
    uintmax_t total = 0;
    for (const Entry& entry : entries) {
        total += entry.size;
        // The total never shrinks, so once it is over the limit all older entries go too. Of 300,
        // 200 and 100 MB, latest first, the third makes 600 and is removed.
        if (total > 512 << 20) fs::remove(entry.path, error);
    }
}
