/*
 * Walks the content folder once and turns what it finds into jobs, each with its sources, its
 * files in the package and a function that makes them. Nothing is drawn here: that happens when a
 * job's function is called, possibly long after the walk, so these functions hold copies and no
 * reference to the plan. Fonts and styles are the exception in part, as their descriptions,
 * letters and layouts are read during the walk. What a job takes from elsewhere than its sources
 * goes into its recipe, or a change there would go unnoticed.
 */
#include "devkit/packer/plan.h"

#include <algorithm>
#include <sstream>

#include "devkit/packer/font.h"

namespace fs = std::filesystem;
using engine::Writer;

namespace {

std::vector<fs::path> list(const fs::path& folder)
{
    // A directory is listed in no certain order. Sorting keeps the entries of packs, atlases and
    // joined files in the same order each time, so equal sources give equal bytes. A missing
    // folder throws.
    std::vector<fs::path> entries;
    for (const auto& entry : fs::directory_iterator(folder)) entries.push_back(entry.path());
    std::sort(entries.begin(), entries.end());
    return entries;
}

// Only the files directly in the folder; they become the sources of a job, so what lies in folders
// further down does not count as a change.
std::vector<fs::path> filesOf(const fs::path& folder)
{
    auto paths = list(folder);
    std::erase_if(paths, [](const fs::path& path) { return fs::is_directory(path); });
    return paths;
}

// Of figures and small cards, which are also shown enlarged: on a podium, in stories and in cut-ins.
constexpr int fine = 2;

// For what the client scales as a texture. A ".png.svg" is drawn without the bleeding.
Picture texturePicture(const fs::path& svg, int density = 1)
{
    Picture picture = draw(svg, density);
    bleed(picture);
    return picture;
}

std::vector<Atlas::Region> pictures(const fs::path& folder, int density = 1)
{
    std::vector<Atlas::Region> pictures;
    // Only the last extension is taken off for the name, and other files in the folder are passed
    // over.
    for (const fs::path& file : list(folder))
        if (file.extension() == ".svg") pictures.push_back({file.stem(), texturePicture(file, density)});
    return pictures;
}

Bytes cardPack(const fs::path& folder)
{
    // The folder that holds the pack decides: in one called "1x" the pictures are drawn at twice
    // the size.
    const int density = folder.parent_path().filename() == "1x" ? fine : 1;
    Writer entries;
    for (const auto& [name, picture, x, y] : pictures(folder, density)) {
        Bytes texture = name.find("_card_") != name.npos ? trimmedTexture(picture) : astcTexture(picture);  // only layers
        // Name, length, bytes, one entry after the other; there is no count in front, so a reader
        // goes on until the end.
        entries.text(name).s32(int32_t(texture.size())).raw(texture);
    }
    return engine::deflate(entries.bytes());
}

// If both folders are the same, the skeleton has its own description, and its pictures are drawn
// once as large and kept exactly. Otherwise it is a figure: it borrows the description and further
// pictures from the shared folder, everything is drawn twice as large, and the atlas becomes ASTC.
Bytes skeletonPack(const fs::path& folder, const fs::path& shared)
{
    const bool isFigure = shared != folder;
    auto parts = pictures(folder, isFigure ? fine : 1);
    if (isFigure) std::ranges::move(pictures(shared, fine), std::back_inserter(parts));
    Atlas atlas(std::move(parts));
    const auto encode = isFigure ? astcTexture : losslessTexture;
    // Three sections, each behind its length: the description, the picture of the atlas, its
    // lines. They bear no names, so their order is the format.
    Writer sections;
    for (const Bytes& section : {bytesOf(readText(shared / "skeleton.json")), encode(atlas.picture), bytesOf(atlas.lines())})
        sections.s32(int32_t(section.size())).raw(section);
    return engine::deflate(sections.bytes());
}

std::string print(const pugi::xml_document& document)
{
    std::ostringstream text;
    document.save(text, "  ");
    return text.str();
}

// The children of all roots below one.
Bytes joined(const fs::path& folder)
{
    pugi::xml_document all;
    auto root = all.append_child("lang");
    for (const fs::path& file : list(folder)) {
        // The root of each file falls away: <x><a/></x> and <y><b/></y> become
        // <lang><a/><b/></lang>, in the order of the file names.
        const XmlFile part(file, file);
        for (auto entry : part.document.document_element().children()) root.append_copy(entry);
    }
    return bytesOf(print(all));
}

// Every letter that a language can show, and what a text ends in that was too long.
std::string allTexts(const fs::path& language)
{
    std::string text = "…";
    for (char latin = ' '; latin <= '~'; ++latin) text += latin;
    // The files go in as they are, with their tags, which adds a few letters at most and saves
    // taking the texts out.
    for (const fs::path& file : textsOf(language)) text += readText(file);
    return text;
}

// The layouts fall into two halves by their path: those under "features/" when `shared` is false,
// the others when it is true. No layout is in both.
std::string styles(const Layouts& layouts, const char* rootName, bool shared)
{
    pugi::xml_document all;
    auto ui = all.append_child(rootName).append_child("ui");
    for (const auto& layout : layouts.all())
        if (layout.file.starts_with("features/") != shared) ui.append_copy(layout.tree);
    return print(all);
}

// The constructor does the whole walk, after which `jobs` is complete.
class Plan {
public:
    Plan(const fs::path& content, const Layouts& layouts) : layouts_(layouts)
    {
        pugi::xml_document config;
        // Must be known before the walk starts, as textureForm asks for it. A Config.xml that
        // cannot be read means ".atf"; one that can but has no `atf` in it means ".png".
        wantsPng_ = config.load_file((content / "assets/Config.xml").c_str()) &&
                    std::string_view(config.document_element().child_value("atf")) != "1";
        addAll(content, "");
    }

    std::vector<Job> jobs;

private:
    using Encode = Bytes (*)(const Picture&);

    // The file of a texture and what fills it. Outside the language folders the client asks for ".atf" in any case.
    std::pair<fs::path, Encode> textureForm(fs::path name, Encode atf) const
    {
        if (wantsPng_ && name.generic_string().starts_with("assets/update/")) return {name.replace_extension(".png"), png};
        return {name.replace_extension(".atf"), atf};
    }

    // `place` is the path in the package and grows along with the folder on the disk.
    void addAll(const fs::path& folder, const fs::path& place)
    {
        for (const fs::path& source : list(folder)) {
            if (fs::is_directory(source))
                addFolder(source, place / source.filename());
            else
                addFile(source, place / source.filename());
        }
        // So each folder directly below "assets/update" gets its styles, but not the folders
        // within it.
        if (place.parent_path() == "assets/update") addStyles(place);
    }

    void addFile(const fs::path& source, fs::path name)
    {
        // No return here: the description makes the fonts and is copied as well.
        if (source.filename() == "font.xml") addFonts(source, name);
        if (source.extension() != ".svg") return addPlain({source}, name, [=] { return bytesOf(readText(source)); });
        // Without ".svg" the name is that of the compiled file, and its extension says what to
        // make: "Map.atf.svg" becomes "Map.atf". With another extension below ".svg" there is no
        // job.
        name.replace_extension();
        if (name.extension() == ".png") return add({source}, name, [=] { return png(draw(source)); });
        if (name.extension() != ".atf") return;
        auto [file, encode] = textureForm(name, astcTexture);
        add({source}, file, [source, encode = encode] { return encode(texturePicture(source)); });
    }

    void addFolder(const fs::path& source, const fs::path& name)
    {
        std::string kind = name.extension();
        if (kind == ".atlas") return addAtlas(source, name, losslessTexture);
        if (kind == ".art") return addAtlas(source, name, astcTexture);
        if (kind == ".amf3") return add(filesOf(source), name, [=] { return cardPack(source); });
        if (kind == ".xml") return addPlain(filesOf(source), name, [=] { return joined(source); });
        if (kind == ".sp") return addSkeleton(source, name);
        // Makes nothing by itself; addSkeleton reads it for the figures.
        if (kind == ".shared") return;
        addAll(source, name);
    }

    void addAtlas(const fs::path& source, fs::path name, Encode atf)
    {
        auto [picture, encode] = textureForm(name, atf);
        // textureForm works on a copy of the name, so the extension can still be changed to ".xml"
        // here.
        Job job{.from = filesOf(source), .to = {picture, name.replace_extension(".xml")}};
        job.make = [source, encode = encode] {
            Atlas atlas(pictures(source));
            // In the order of `to`: the first result belongs to the first path.
            return std::vector{encode(atlas.picture), bytesOf(atlas.xml())};
        };
        jobs.push_back(std::move(job));
    }

    // Without a description of its own, a skeleton has that of the folder `people.shared` and its pictures.
    void addSkeleton(const fs::path& source, const fs::path& name)
    {
        fs::path shared = source;
        if (!fs::exists(source / "skeleton.json")) shared = source.parent_path().parent_path() / "people.shared";
        auto from = filesOf(source);
        // The borrowed files are sources too, so a change in the shared folder compiles each
        // figure again that uses it.
        std::ranges::copy(filesOf(shared), std::back_inserter(from));
        add(from, name, [=] { return skeletonPack(source, shared); });
    }

    // Each font of the description becomes a job with two files: one named "big" gives big/big.fnt
    // and its picture beside it.
    void addFonts(const fs::path& source, const fs::path& name)
    {
        pugi::xml_document fonts;
        fonts.load_file(source.c_str());
        for (auto font : fonts.document_element().children("font")) {
            FontStyle style{font.attribute("name").value(), font.attribute("size").as_int()};
            style.upper = font.attribute("upper").as_uint(style.upper);
            // Falls back to the `upper` just read, so one attribute sets both.
            style.lower = font.attribute("lower").as_uint(style.upper);
            style.edge = font.attribute("edge").as_double();
            style.wide = font.attribute("wide").as_double(1);
            style.high = font.attribute("high").as_double(1);
            std::string text = font.attribute("text").value();
            // A font without letters of its own gets those of the language, whose folder lies two
            // levels above the description: for zh/fonts/font.xml that is zh.
            auto letters = charactersOf(text.empty() ? allTexts(source.parent_path().parent_path()) : text);
            const fs::path description = name.parent_path() / style.name / (style.name + ".fnt");
            auto [picture, encode] = textureForm(description, losslessTexture);
            Job job{.from = {source}, .to = {description, picture}};
            job.make = [style, letters, encode = encode] {
                BitmapFont made(style, letters);
                return std::vector{bytesOf(made.description), encode(made.picture)};
            };
            // The letters may come from the texts, which are not among the sources. Only through
            // the recipe does a new letter there draw the font again.
            for (char32_t letter : letters) job.recipe += std::to_string(letter) + " ";
            jobs.push_back(std::move(job));
        }
    }

    // Putting the layouts together takes no longer than finding out whether one has changed.
    void addStyles(const fs::path& place)
    {
        for (bool shared : {true, false}) {
            // The text is made now and copied into the job, which has no sources; the same text as
            // the recipe shows whether it has changed.
            std::string text = styles(layouts_, shared ? "style" : "root", shared);
            addPlain({}, place / (shared ? "styleSys.xml" : "style.xml"), [text] { return bytesOf(text); });
            jobs.back().recipe = text;
        }
    }

    void addPlain(std::vector<fs::path> from, const fs::path& to, std::function<Bytes()> make)
    {
        add(std::move(from), to, std::move(make));
        // Reaches for the job that `add` has just put at the end, so nothing may come between the
        // two lines.
        jobs.back().draws = false;
    }

    // For jobs with a single file: wraps its bytes in the list that a job returns.
    void add(std::vector<fs::path> from, const fs::path& to, std::function<Bytes()> make)
    {
        jobs.push_back({std::move(from), {to}, [make = std::move(make)] { return std::vector<Bytes>{make()}; }});
    }

    // Must outlive the walk, but not the jobs.
    const Layouts& layouts_;
    bool wantsPng_;
};

}  // namespace

std::vector<Job> plan(const fs::path& content, const Layouts& layouts) { return Plan(content, layouts).jobs; }

std::vector<fs::path> textsOf(const fs::path& language)
{
    std::vector<fs::path> files;
    for (const fs::path& path : list(language)) {
        if (path.extension() != ".xml") continue;
        // An ".xml" may be a folder, which `joined` makes into one file; then the files in it
        // count. Folders with other names are not searched.
        if (fs::is_directory(path))
            std::ranges::copy(list(path), std::back_inserter(files));
        else
            files.push_back(path);
    }
    return files;
}
