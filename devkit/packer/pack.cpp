/*
 * Brings an output folder up to date with its sources and does only the work that is due. Each job
 * gets a key from what goes into it; a job is due when its key is not among those of the last run
 * or one of its files is missing. Due jobs run on several threads, and the cache spares drawing
 * what was drawn before. The list of files and then the keys are written last, so the keys vouch
 * for a finished run.
 */
#include "devkit/packer/pack.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <iostream>
#include <mutex>
#include <set>
#include <thread>

#include "devkit/packer/Cache.h"
#include "devkit/packer/check.h"
#include "devkit/packer/plan.h"
#include "engine/io/digest.h"

namespace fs = std::filesystem;

namespace {

const fs::path listFile = "assets/config/modified.xml";

// Equal keys make equal files. MAKER comes from the build, and stands for the code that draws.
std::string keyOf(const Job& job)
{
    std::string all = MAKER + job.recipe;
    for (const fs::path& file : job.to) all += "\n" + file.string();
    // Only the file's name counts, not its folder, so the same content in another place keeps its
    // keys.
    for (const fs::path& file : job.from) all += "\n" + file.filename().string() + engine::md5(engine::asBytes(readText(file)));
    return engine::md5(engine::asBytes(all));
}

// Refers to the job without owning it; the vector from plan() has to outlive it.
struct Due {
    const Job& job;
    std::string key;
};

// Whether it had to draw.
bool run(const Due& due, const Cache& cache, const fs::path& out)
{
    const auto& [job, key] = due;
    // Jobs that do not draw bypass the cache and are made anew.
    auto files = job.draws ? cache.find(key) : std::nullopt;
    const bool draws = job.draws && !files;
    if (!files) files = job.make();
    if (draws && keyOf(job) == key) cache.keep(key, *files);  // not when a source was saved meanwhile
    for (size_t i = 0; i < job.to.size(); ++i) writeWhole(out / job.to[i], files->at(i));
    return draws;
}

// How many had to draw.
size_t runAll(const std::vector<Due>& jobs, const fs::path& out)
{
    const Cache cache;
    std::atomic<size_t> next = 0, drawn = 0;
    std::mutex mutex;
    std::string failures;
    auto work = [&] {
        // The shared counter hands each index to one thread only.
        for (size_t i = next++; i < jobs.size(); i = next++) {
            try {
                drawn += run(jobs[i], cache, out);
            } catch (const std::exception& error) {
                std::lock_guard lock(mutex);
                failures += jobs[i].job.to[0].string() + ": " + error.what() + "\n";
            }
        }
    };
    std::vector<std::jthread> threads;
    // Half the hardware threads, but at least two: 16 give 8, and an unknown count of 0 gives 2.
    for (unsigned i = 0; i < std::max(2u, std::thread::hardware_concurrency() / 2); ++i) threads.emplace_back(work);
    // Destroying the threads joins them, so drawn and failures are final below.
    threads.clear();
    if (drawn > 0) cache.trim();
    if (!failures.empty()) throw std::runtime_error(failures);
    return drawn;
}

// What an update is compared with.
void writeList(const fs::path& out)
{
    std::string files;
    for (const auto& entry : fs::recursive_directory_iterator(out / "assets")) {
        std::string name = entry.path().lexically_relative(out).generic_string();
        // The list cannot hold its own digest.
        if (!entry.is_regular_file() || name == "assets/Config.xml" || name == listFile) continue;
        std::string bytes = readText(entry.path());
        files +=
            fmt::format("  <file url=\"{}\" md5=\"{}\" size=\"{}\"/>\n", name, engine::md5(engine::asBytes(bytes)), bytes.size());
    }
    writeWhole(out / listFile, bytesOf("<files>\n" + files + "</files>\n"));
}

}  // namespace

void pack(const Sources& sources, const fs::path& out)
{
    const Layouts layouts(sources.layouts);
    // Runs before the output is touched, so faulty sources leave the last result as it was.
    check(sources, layouts);
    // Files that no job wants are deleted further down, so a folder with something else in it is
    // refused.
    if (fs::exists(out) && !fs::is_empty(out) && !fs::exists(out / "assets"))
        throw std::runtime_error(out.string() + " holds other things than content");

    // The keys of the jobs whose files lie there.
    const fs::path keysFile = out.string() + ".packer";
    const std::string oldKeys = fs::exists(keysFile) && fs::exists(out / listFile) ? readText(keysFile) : "";

    const auto jobs = plan(sources.content, layouts);
    std::string keys;
    std::vector<Due> due;
    // No job makes the list, so without this it would count as old on each run.
    std::set<fs::path> wanted{out / listFile};
    for (const Job& job : jobs) {
        const std::string key = keyOf(job);
        keys += key + "\n";
        for (const fs::path& file : job.to) wanted.insert(out / file);
        const bool isThere = std::ranges::all_of(job.to, [&](const fs::path& file) { return fs::exists(out / file); });
        if (!isThere || oldKeys.find(key) == std::string::npos) due.push_back({job, key});
    }
    fs::create_directories(out);
    // Gathered first and removed later, so that the iterator does not walk a folder that is
    // changing.
    std::vector<fs::path> old;
    for (const auto& entry : fs::recursive_directory_iterator(out))
        if (entry.is_regular_file() && !wanted.contains(entry.path())) old.push_back(entry.path());
    if (due.empty() && old.empty()) return;

    fs::remove(keysFile);  // a run that breaks off leaves nothing that passes for current
    for (const fs::path& file : old) fs::remove(file);
    // If this throws, the keys are already gone and the next run has every job due, though the
    // cache still holds the drawings kept so far.
    const size_t drawn = runAll(due, out);
    writeList(out);
    writeWhole(keysFile, bytesOf(keys));
    std::cout << "Packed " << due.size() << " of " << jobs.size() << ", drew " << drawn << "\n";
}
