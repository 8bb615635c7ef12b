#pragma once
#include <filesystem>

// Compiles the content into the package that the client reads. The sources lie where their files will
// lie; a name with `.svg` behind it, or a folder with the name of a file, is compiled into that file:
//
//     Map_10000.atf.svg   a texture                  LoadingBg.png.svg   a picture
//     icons.atlas/        icons.atf and icons.xml    town.art/           the same, a quarter in memory, nearly exact
//     card.amf3/          a pack of textures         bone.sp/            a skeleton and its pictures
//     lang.xml/           the files in it, joined    font.xml            with the bitmap fonts that it describes
//
// Unless `atf` in Config.xml is 1, the textures and fonts of the language folders become ".png" instead of ".atf".
//
// Everything else is copied. Only what changed since the last time is compiled again, and only what the cache
// lacks is drawn (Cache.h). Files without a source are deleted.
// Every failure throws a std::runtime_error that names the source.
struct Sources {
    std::filesystem::path content;
    std::filesystem::path layouts;  // the folder with the screens
};

void pack(const Sources& sources, const std::filesystem::path& out);
