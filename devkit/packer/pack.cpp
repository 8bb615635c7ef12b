#include "devkit/packer/pack.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <fstream>
#include <iostream>
#include <mutex>
#include <thread>

#include "devkit/packer/check.h"
#include "devkit/packer/plan.h"
#include "engine/io/digest.h"

namespace fs = std::filesystem;

namespace {

void write(const fs::path& path, const Bytes& bytes)
{
    fs::create_directories(path.parent_path());
    fs::path beside = path.string() + ".new";
    std::ofstream(beside, std::ios::binary).write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    fs::rename(beside, path);
}

// The textures that are there from the start, and the texts.
Names namesOf(const fs::path& content)
{
    Names names;
    for (const auto& language : fs::directory_iterator(content / "assets/update")) {
        if (!language.is_directory()) continue;
        for (const fs::path& file : textsOf(language)) {
            pugi::xml_document texts;
            texts.load_file(file.c_str());
            for (auto text : texts.document_element()) names.texts.insert(text.name());
        }
        for (const auto& entry : fs::recursive_directory_iterator(language / fs::path("texture")))
            if (entry.path().extension() == ".svg") {
                fs::path name = entry.path().stem();
                names.textures.insert(name.extension() == ".atf" ? name.stem() : name);
            }
    }
    return names;
}

bool isCurrent(const Job& job, const fs::path& out)
{
    auto oldest = fs::file_time_type::max();
    for (const fs::path& file : job.to) {
        if (!fs::exists(out / file)) return false;
        oldest = std::min(oldest, fs::last_write_time(out / file));
    }
    return std::ranges::all_of(job.from, [&](const fs::path& source) { return fs::last_write_time(source) < oldest; });
}

void run(const std::vector<const Job*>& jobs, const fs::path& out)
{
    std::atomic<size_t> next = 0;
    std::mutex mutex;
    std::string failures;
    auto work = [&] {
        for (size_t i = next++; i < jobs.size(); i = next++) {
            try {
                auto files = jobs[i]->make();
                for (size_t file = 0; file < files.size(); ++file) write(out / jobs[i]->to[file], files[file]);
            } catch (const std::exception& error) {
                std::lock_guard lock(mutex);
                failures += jobs[i]->to[0].string() + ": " + error.what() + "\n";
            }
        }
    };
    std::vector<std::jthread> threads;
    for (unsigned i = 0; i < std::max(2u, std::thread::hardware_concurrency() / 2); ++i) threads.emplace_back(work);
    threads.clear();
    if (!failures.empty()) throw std::runtime_error(failures);
}

// What an update is compared with.
void writeList(const fs::path& out)
{
    std::string files;
    for (const auto& entry : fs::recursive_directory_iterator(out / "assets")) {
        std::string name = entry.path().lexically_relative(out).generic_string();
        if (!entry.is_regular_file() || name == "assets/Config.xml" || name == "assets/config/modified.xml") continue;
        std::string bytes = readText(entry.path());
        files +=
            fmt::format("  <file url=\"{}\" md5=\"{}\" size=\"{}\"/>\n", name, engine::md5(engine::asBytes(bytes)), bytes.size());
    }
    write(out / "assets/config/modified.xml", bytesOf("<files>\n" + files + "</files>\n"));
}

}  // namespace

void pack(const Sources& sources, const fs::path& out)
{
    check(Layouts(sources.layouts), namesOf(sources.content));
    if (fs::exists(out) && !fs::is_empty(out) && !fs::exists(out / "assets"))
        throw std::runtime_error(out.string() + " holds other things than content");

    // Another packer may make other files of the same sources.
    fs::path packerFile = out.string() + ".packer";
    std::string packer = engine::md5(engine::asBytes(readText("/proc/self/exe")));
    bool isSamePacker = fs::exists(packerFile) && readText(packerFile) == packer;

    auto jobs = plan(sources);
    std::vector<const Job*> due;
    std::set<fs::path> wanted{out / "assets/config/modified.xml"};
    for (const Job& job : jobs) {
        for (const fs::path& file : job.to) wanted.insert(out / file);
        if (!isSamePacker || !isCurrent(job, out)) due.push_back(&job);
    }
    fs::create_directories(out);
    std::vector<fs::path> old;
    for (const auto& entry : fs::recursive_directory_iterator(out))
        if (entry.is_regular_file() && !wanted.contains(entry.path())) old.push_back(entry.path());
    for (const fs::path& file : old) fs::remove(file);
    if (due.empty() && old.empty()) return;

    run(due, out);
    writeList(out);
    write(packerFile, bytesOf(packer));
    std::cout << "Packed " << due.size() << " of " << jobs.size() << "\n";
}
