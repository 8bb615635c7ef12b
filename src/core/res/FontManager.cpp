/*
 * Loads a list of fonts, then two files for each, and registers the results with the engine in one
 * go. loaded fills an entry of fonts from either file, count watches for the last one, and finish
 * registers the entries and calls back. The state is shared by the whole namespace, so one load
 * must end before the next begins.
 */
#include "core/res/FontManager.h"

#include "core/load/LoadManager.h"
#include "core/res/DecodeUtil.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "engine/base/Timer.h"
#include "engine/text/fonts.h"

namespace {

struct Font {
    Ref<engine::Texture> glyphs;
    Bytes description;
};

// While the fonts load.
FileList list;
std::map<std::string, Font> fonts;
size_t toCome = 0;
Callback<void()> whenDone;

void finish()
{
    for (auto& [name, font] : std::exchange(fonts, {}))
        if (font.glyphs) engine::fonts::addBitmap(name, font.glyphs, engine::asText(font.description));
    // whenDone is emptied before the call, so the callback can set a new one by calling loadFont
    // again.
    std::exchange(whenDone, {})();
}

// The list tells of no end when a file failed, so files are counted here.
void count()
{
    if (--toCome == 0) engine::later(finish);
}

void loaded(FileItem& file)
{
    // Both files of a font have the same fileName, so they meet in one entry whichever comes
    // first.
    Font& font = fonts[file.fileName];
    if (file.fileExt == "fnt") {
        if (Xml::parse(engine::asText(file.bytes)).child("chars").children().empty())
            return file.refuse("no description of letters");
        font.description = std::move(file.bytes);
    } else {
        font.glyphs = DecodeUtil::decodeData(file);
        if (!font.glyphs) return file.refuse("no texture");
        font.glyphs->prepare();
    }
    count();
}

}  // namespace

void FontManager::loadFont(Callback<void()> callback, FileList::Progress progress)
{
    whenDone = std::move(callback);
    auto listed = [progress](FileItem& file) {
        std::vector<std::string> urls;
        for (const Xml& font : file.xml.children("font")) {
            std::string name = font["name"], path = URLConst::getFont() + name + "/" + name;
            urls.push_back(path + ".fnt");
            urls.push_back(path + (Resource::settings.isATFRes ? ".atf" : ".png"));
        }
        // Two files for each font, so three fonts give 6. It must be set before the list loads, as
        // count subtracts from it.
        toCome = urls.size();
        if (urls.empty()) return file.refuse("a list without fonts");
        list.fileList(urls);
        list.addCallBack(loaded, {}, progress, count);
        list.load();
    };
    LoadManager::Instance().loadFile(URLConst::getFont() + "font.xml", listed, {}, finish);
}
