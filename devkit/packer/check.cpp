/*
 * Compares layouts and code with what each language folder has. For every folder a Check first
 * gathers the keys, textures and fonts, and then goes through the elements of all layouts and the
 * `getLang` calls of the code. Mistakes do not stop it: they pile up in `complaints`, and `check`
 * throws them all at once. The first folder with complaints ends the run, so a mistake in a layout
 * is not told again for each language.
 */
#include "devkit/packer/check.h"

#include <fmt/format.h>

#include <set>
#include <sstream>

#include "devkit/packer/attributes.h"
#include "devkit/packer/plan.h"

namespace fs = std::filesystem;

namespace {

// The arguments of the call whose bracket has just opened. What stands in inner brackets is left out.
std::vector<std::string> argumentsAt(std::string_view code)
{
    // One argument from the start, so that the caller may read the first even of an empty call.
    std::vector<std::string> arguments(1);
    int depth = 0;
    bool isQuoted = false, isEscaped = false;
    for (char letter : code) {
        // This must come before the next line, while `isEscaped` still speaks of the letter
        // before. A backslash that is itself escaped does not escape what follows it.
        if (letter == '"' && !isEscaped) isQuoted = !isQuoted;
        isEscaped = letter == '\\' && !isEscaped;
        if (!isQuoted && (letter == '(' || letter == '{')) ++depth;
        // Below zero is the bracket that closes the call itself. For `"A", f(1, 2))` the arguments
        // are `"A"` and ` f)`: the comma inside does not split, and of the inner brackets only the
        // closing one is kept.
        if (!isQuoted && (letter == ')' || letter == '}') && --depth < 0) break;
        if (depth > 0) continue;
        if (letter == ',' && !isQuoted)
            arguments.emplace_back();
        else
            arguments.back() += letter;
    }
    return arguments;
}

// All against one language folder.
class Check {
public:
    Check(const Sources& sources, const Layouts& layouts, const fs::path& language) : layouts_(layouts)
    {
        // Texts and pictures come first, because the checks below look things up in them.
        readTexts(language);
        readPictures(language);
        std::map<std::string, pugi::xml_node> panels;
        for (const auto& layout : layouts.all()) {
            checkElement(layout.source);
            const std::string uid = layout.tree.attribute("uid").value();
            // `emplace` keeps the first layout with a uid, so the later one is blamed and the
            // first is named. Layouts without a uid may be many.
            if (auto [other, isNew] = panels.emplace(uid, layout.source); !isNew && !uid.empty())
                complain(layout.source, "has the uid of " + layouts.where(other->second));
        }
        for (const auto& entry : fs::recursive_directory_iterator(sources.layouts))
            if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h")
                checkCode(readText(entry), entry.path().lexically_relative(sources.layouts));
    }

    std::string complaints;

private:
    void readTexts(const fs::path& language)
    {
        for (const fs::path& path : textsOf(language)) {
            const XmlFile file(path, path.lexically_relative(language.parent_path()));
            for (auto text : file.document.document_element()) {
                // Comments between the texts are no keys.
                if (text.type() != pugi::node_element) continue;
                if (auto [other, isNew] = texts_.emplace(text.name(), file.where(text)); !isNew)
                    complaints += fmt::format("{}: the key {} stands in {} too\n", file.where(text), text.name(), other->second);
            }
        }
    }

    void readPictures(const fs::path& language)
    {
        for (const auto& entry : fs::recursive_directory_iterator(language / "texture")) {
            const fs::path name = entry.path().stem();
            // Only the name of the file counts, not its folder. Both `hero.svg` and `hero.atf.svg`
            // stand for the texture `hero`.
            if (entry.path().extension() == ".svg") textures_.insert(name.extension() == ".atf" ? name.stem() : name);
        }
        // A language without this file has just the font that `fonts_` begins with.
        if (!fs::exists(language / "font/font.xml")) return;
        const XmlFile fonts(language / "font/font.xml", "font.xml");
        for (auto font : fonts.document.document_element()) fonts_.insert(font.attribute("name").value());
    }

    void checkElement(pugi::xml_node element)
    {
        for (auto attribute : element.attributes()) {
            const std::string name = attribute.name(), value = attribute.value();
            // The order of the questions matters: each needs the one before it to have gone well,
            // and an attribute gets one complaint at most.
            const Values* values = valuesOf(element.name(), name);
            if (!values)
                complain(element, fmt::format("has {}, but its kind has only: {}", name, attributesOf(element.name())));
            else if (attribute != element.attribute(name.c_str()))
                complain(element, fmt::format("has {} twice", name));
            else if (!std::regex_match(value, values->pattern))
                complain(element, fmt::format("has {}=\"{}\", but it takes {}", name, value, values->told));
            else if (!isThere(values->names, value))
                complain(element, fmt::format("has {}=\"{}\", which is not there", name, value));
        }
        // Goes down into the parts, so one call for the root covers the whole layout.
        for (auto child : element.children())
            if (child.type() == pugi::node_element) checkElement(child);
    }

    bool isThere(Values::Naming names, const std::string& value) const
    {
        switch (names) {
        case Values::nothing: return true;
        case Values::texture: return value.empty() || textures_.contains(value);  // empty: not that of the part it uses
        // The digit 0 stands for all ten; the others are not looked for.
        case Values::digits: return textures_.contains(value + "0");
        case Values::font: return fonts_.contains(value);
        case Values::layout: return layouts_.has(value);
        case Values::texts: break;
        }
        // At least two letters, digits or underscores, the first a letter. A part that is no known
        // key is a mistake only if it looks like this: `OK` does, while `7`, `Hello all` and an
        // empty part do not.
        static const std::regex key("[A-Za-z]\\w+");
        std::istringstream parts(value);
        for (std::string part; std::getline(parts, part, ',');)
            if (!texts_.contains(part) && std::regex_match(part, key)) return false;
        return true;
    }

    // Keys that are written out, also to both sides of a condition. A call that says what to show otherwise needs none.
    void checkCode(std::string_view code, const std::string& file)
    {
        // Finds a literal that is the whole argument or one side of a condition: `isOld ? "a" :
        // "b"` gives `a` and `b`, but `"a" + x` gives nothing. The colon behind `a` is only looked
        // at and not consumed, since the match for `b` has to begin with it. The raw string needs
        // its `re`, as the pattern contains a bracket followed by a quote.
        static const std::regex literal(R"re((?:^|[?:])\s*"([^"]*)"(?=\s*(:|$)))re");
        const std::string_view call = "getLang(";
        // Goes on one letter further and not behind the call, so a call within the arguments of
        // another is found too.
        for (size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1)) {
            // On the first line `rfind` finds nothing, and `npos` plus one is 0, the start of the
            // code.
            const size_t lineStart = code.rfind('\n', at) + 1;
            if (code.substr(lineStart, at - lineStart).find("//") != code.npos) continue;
            const auto arguments = argumentsAt(code.substr(at + call.size()));
            if (arguments.size() > 2) continue;
            // The iterator points into `arguments[0]`, so the arguments must have a name and live
            // as long as the loop.
            for (std::sregex_iterator key(arguments[0].begin(), arguments[0].end(), literal), end; key != end; ++key)
                if (!texts_.contains(key->str(1)))
                    complaints += fmt::format("{}:{}: no language file has the key {}\n", file, lineAt(code, at), key->str(1));
        }
    }

    void complain(pugi::xml_node element, const std::string& mistake)
    {
        complaints += fmt::format("{}: {} {}\n", layouts_.where(element), describe(element), mistake);
    }

    const Layouts& layouts_;
    std::map<std::string, std::string> texts_;  // where each key stands
    // Verdana may be used without standing in `font.xml`.
    std::set<std::string> textures_, fonts_{"Verdana"};
};

}  // namespace

void check(const Sources& sources, const Layouts& layouts)
{
    for (const auto& language : fs::directory_iterator(sources.content / "assets/update")) {
        // Single files beside the language folders are no languages.
        if (!language.is_directory()) continue;
        if (Check checked(sources, layouts, language); !checked.complaints.empty()) throw std::runtime_error(checked.complaints);
    }
}
