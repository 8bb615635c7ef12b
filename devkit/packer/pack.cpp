#include "devkit/packer/pack.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <fstream>
#include <functional>
#include <iostream>
#include <mutex>
#include <sstream>
#include <thread>

#include "devkit/packer/check.h"
#include "devkit/packer/font.h"
#include "engine/digest.h"

namespace fs = std::filesystem;
using engine::Writer;

namespace {

struct Job {
    std::vector<fs::path> from;  // files and folders
    std::vector<fs::path> to;    // in the package
    std::function<std::vector<Bytes>()> make;
};

std::string readText(const fs::path& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error(path.string() + " cannot be read");
    std::stringstream text;
    text << file.rdbuf();
    return text.str();
}

Bytes bytesOf(std::string_view text)
{
    auto bytes = engine::asBytes(text);
    return {bytes.begin(), bytes.end()};
}

void write(const fs::path& path, const Bytes& bytes)
{
    fs::create_directories(path.parent_path());
    fs::path beside = path.string() + ".new";
    std::ofstream(beside, std::ios::binary).write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    fs::rename(beside, path);
}

std::vector<fs::path> list(const fs::path& folder)
{
    std::vector<fs::path> entries;
    for (const auto& entry : fs::directory_iterator(folder)) entries.push_back(entry.path());
    std::sort(entries.begin(), entries.end());
    return entries;
}

std::vector<fs::path> pictures(const fs::path& folder)
{
    auto files = list(folder);
    std::erase_if(files, [](const fs::path& file) { return file.extension() != ".svg"; });
    return files;
}

Picture texturePicture(const fs::path& svg)
{
    Picture picture = draw(svg);
    bleed(picture);
    return picture;
}

Atlas atlasOf(std::initializer_list<fs::path> folders)
{
    std::vector<Atlas::Region> regions;
    for (const fs::path& folder : folders)
        for (const fs::path& svg : pictures(folder)) regions.push_back({svg.stem(), texturePicture(svg)});
    return Atlas(std::move(regions));
}

Bytes cardPack(const fs::path& folder)
{
    Writer entries;
    for (const fs::path& svg : pictures(folder)) {
        Bytes texture = astcTexture(texturePicture(svg));
        entries.text(svg.stem().string()).s32(int32_t(texture.size())).raw(texture);
    }
    return engine::deflate(entries.bytes());
}

Bytes skeletonPack(const fs::path& folder, const fs::path& shared)
{
    Atlas atlas = shared == folder ? atlasOf({folder}) : atlasOf({folder, shared});
    Writer parts;
    for (const Bytes& part :
         {bytesOf(readText(shared / "skeleton.json")), losslessTexture(atlas.picture), bytesOf(atlas.lines())})
        parts.s32(int32_t(part.size())).raw(part);
    return engine::deflate(parts.bytes());
}

std::string print(const pugi::xml_document& document)
{
    std::ostringstream text;
    document.save(text, "  ");
    return text.str();
}

// The children of all roots below one.
std::string joined(const fs::path& folder)
{
    pugi::xml_document all;
    auto root = all.append_child("lang");
    for (const fs::path& file : list(folder)) {
        pugi::xml_document part;
        if (auto result = part.load_file(file.c_str()); !result)
            throw std::runtime_error(file.string() + ": " + result.description());
        for (auto entry : part.document_element().children()) {
            if (root.child(entry.name())) throw std::runtime_error(file.string() + ": " + entry.name() + " stands elsewhere too");
            root.append_copy(entry);
        }
    }
    return print(all);
}

std::string styles(const Layouts& layouts, const char* rootName, bool shared)
{
    pugi::xml_document all;
    auto ui = all.append_child(rootName).append_child("ui");
    for (const auto& layout : layouts.all())
        if (layout.file.starts_with("core/") == shared) ui.append_copy(layout.tree);
    return print(all);
}

class Plan {
public:
    explicit Plan(const Sources& sources) : sources_(sources) { add(sources.content, ""); }

    const std::vector<Job>& jobs() const { return jobs_; }

private:
    void add(const fs::path& folder, const fs::path& place)
    {
        for (const fs::path& source : list(folder)) {
            fs::path name = place / source.filename();
            std::string kind = source.extension();
            if (fs::is_directory(source))
                addFolder(source, name, kind);
            else if (kind == ".svg")
                addPicture(source, name.replace_extension());
            else if (name.filename() == "font.xml")
                addFonts(source, name);
            else if (kind != ".json")
                add({source}, name, [=] { return bytesOf(readText(source)); });
        }
        if (place.parent_path() == "assets/update") addStyles(place);
    }

    // What the skeletons beside it share.
    static bool isShared(const fs::path& source)
    {
        return source.filename() == "skeleton.json" || (source.extension() == ".svg" && !source.stem().has_extension());
    }

    void addFolder(const fs::path& source, fs::path name, const std::string& kind)
    {
        if (kind == ".atlas" || kind == ".art")
            addAtlas(source, name.replace_extension(), kind == ".art" ? astcTexture : losslessTexture);
        else if (kind == ".amf3")
            add(within(source), name, [=] { return cardPack(source); });
        else if (kind == ".xml")
            add(within(source), name, [=] { return bytesOf(joined(source)); });
        else if (kind == ".sp")
            addSkeleton(source, name);
        else
            add(source, name);
    }

    void addPicture(const fs::path& source, const fs::path& name)
    {
        if (name.extension() == ".png")
            add({source}, name, [=] { return png(draw(source)); });
        else
            add({source}, name, [=] { return astcTexture(texturePicture(source)); });
    }

    void addAtlas(const fs::path& source, const fs::path& name, Bytes (*texture)(const Picture&))
    {
        jobs_.push_back({within(source), {name.string() + ".atf", name.string() + ".xml"}, [=]() -> std::vector<Bytes> {
                             Atlas atlas = atlasOf({source});
                             return {texture(atlas.picture), bytesOf(atlas.xml())};
                         }});
    }

    // A skeleton without a description of its own shares one, and pictures, with its neighbours.
    void addSkeleton(const fs::path& source, const fs::path& name)
    {
        fs::path shared = fs::exists(source / "skeleton.json") ? source : source.parent_path().parent_path();
        auto from = within(source);
        for (const fs::path& file : list(shared))
            if (fs::is_regular_file(file)) from.push_back(file);
        add(from, name, [=] { return skeletonPack(source, shared); });
    }

    void addFonts(const fs::path& source, const fs::path& name)
    {
        pugi::xml_document fonts;
        fonts.load_file(source.c_str());
        add({source}, name, [=] { return bytesOf(readText(source)); });
        for (auto font : fonts.document_element().children("font")) {
            FontStyle style{font.attribute("name").value(), font.attribute("size").as_int()};
            style.upper = font.attribute("upper").as_uint(style.upper);
            style.lower = font.attribute("lower").as_uint(style.upper);
            style.edge = font.attribute("edge").as_double();
            std::string text = font.attribute("text").value();
            std::vector<fs::path> from{source}, texts;
            if (text.empty()) {
                for (const fs::path& place : list(source.parent_path().parent_path()))
                    if (place.extension() == ".xml") texts.push_back(place);
                for (const fs::path& place : texts)
                    for (const fs::path& file : fs::is_directory(place) ? within(place) : std::vector{place})
                        from.push_back(file);
            }
            fs::path files = name.parent_path() / style.name / style.name;
            jobs_.push_back({from, {files.string() + ".fnt", files.string() + ".atf"}, [=]() -> std::vector<Bytes> {
                                 std::string all = text.empty() ? ascii() : text;
                                 for (const fs::path& place : texts)
                                     all += fs::is_directory(place) ? joined(place) : readText(place);
                                 BitmapFont made(style, charactersOf(all));
                                 return {bytesOf(made.description), losslessTexture(made.picture)};
                             }});
        }
    }

    void addStyles(const fs::path& place)
    {
        std::vector<fs::path> from;
        for (const auto& entry : fs::recursive_directory_iterator(sources_.layouts))
            if (entry.is_directory() || entry.path().extension() == ".xml") from.push_back(entry.path());
        jobs_.push_back(
            {from, {place / "styleSys.xml", place / "style.xml"}, [layouts = sources_.layouts]() -> std::vector<Bytes> {
                 Layouts all(layouts);
                 return {bytesOf(styles(all, "style", true)), bytesOf(styles(all, "root", false))};
             }});
    }

    void add(std::vector<fs::path> from, const fs::path& to, std::function<Bytes()> make)
    {
        jobs_.push_back({std::move(from), {to}, [make = std::move(make)] { return std::vector<Bytes>{make()}; }});
    }

    static std::string ascii()
    {
        std::string all;
        for (char letter = ' '; letter <= '~'; ++letter) all += letter;
        return all;
    }

    static std::vector<fs::path> within(const fs::path& folder)
    {
        auto files = list(folder);
        files.push_back(folder);
        return files;
    }

    Sources sources_;
    std::vector<Job> jobs_;
};

// The textures that are there from the start, and the texts.
Names namesOf(const fs::path& content)
{
    Names names;
    for (const auto& entry : fs::recursive_directory_iterator(content)) {
        const fs::path& path = entry.path();
        fs::path folder = path.parent_path();
        if (path.extension() == ".svg") {
            if (path.string().find("/texture/") == std::string::npos) continue;
            names.textures.insert(folder.has_extension() ? path.stem() : path.stem().stem());
        } else if (path.filename().string().starts_with("lang") || folder.filename() == "lang.xml") {
            pugi::xml_document document;
            if (entry.is_regular_file()) document.load_file(path.c_str());
            for (auto text : document.document_element().children()) names.texts.insert(text.name());
        }
    }
    return names;
}

bool isCurrent(const Job& job, const fs::path& out)
{
    auto oldest = fs::file_time_type::max(), newest = fs::last_write_time("/proc/self/exe");
    for (const fs::path& file : job.to) {
        if (!fs::exists(out / file)) return false;
        oldest = std::min(oldest, fs::last_write_time(out / file));
    }
    for (const fs::path& source : job.from) newest = std::max(newest, fs::last_write_time(source));
    return oldest > newest;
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
    Plan plan(sources);
    std::vector<const Job*> due;
    std::set<fs::path> wanted{out / "assets/config/modified.xml"};
    for (const Job& job : plan.jobs()) {
        for (const fs::path& file : job.to) wanted.insert(out / file);
        if (!isCurrent(job, out)) due.push_back(&job);
    }
    fs::create_directories(out);
    if (!fs::is_empty(out) && !fs::exists(out / "assets"))
        throw std::runtime_error(out.string() + " holds other things than content");
    std::vector<fs::path> old;
    for (const auto& entry : fs::recursive_directory_iterator(out))
        if (entry.is_regular_file() && !wanted.contains(entry.path())) old.push_back(entry.path());
    for (const fs::path& file : old) fs::remove(file);
    if (due.empty() && old.empty()) return;
    run(due, out);
    writeList(out);
    std::cout << "Packed " << due.size() << " of " << plan.jobs().size() << "\n";
}
