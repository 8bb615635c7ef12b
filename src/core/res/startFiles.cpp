/*
 * Hands loaded files over to whatever keeps them. keep picks a reader by the file's name, and a
 * name without a reader is passed over silently. keepTextures decodes the pictures and adds them
 * to the asset manager, either whole or divided by an atlas.
 */
#include "core/res/startFiles.h"

#include "core/res/DecodeUtil.h"
#include "core/res/Resource.h"
#include "core/res/Style.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "engine/gpu/GpuPage.h"

void Resource::keep(const FileItem& file)
{
    static const std::map<std::string_view, void (*)(const Xml&)> readers{
        {"Config", setConfig},
        {"regionconfig", addRegionconfig},
        {"serverlist", addServerList},
        {"skellanSDK", addSkellanSDKXML},
        {"lang", addlangRes},
        {"langSys", addlangRes},
        {"style", addlayoutRes},
        {"styleSys", addlayoutRes},
        {"Const", [](const Xml& root) { Const = root; }},
        {"card", [](const Xml& root) { CARDXML = root; }},
        {"guide", [](const Xml& root) { guide = root; }},
    };
    if (auto reader = readers.find(file.fileName); reader != readers.end()) reader->second(file.xml);
    // This file is JSON and not XML, so it is read from the raw bytes and stands outside the table
    // of readers.
    if (file.fileName == "names") addNamesRes(engine::asText(file.bytes));
}

void Resource::keepTextures(const std::vector<Ref<FileItem>>& files)
{
    std::map<std::string, Xml> atlases;
    // The descriptions are gathered first, so that a picture finds its own wherever the two stand
    // in the list.
    for (const auto& file : files)
        if (file->xml) atlases[file->fileName] = file->xml;
    for (const auto& file : files) {
        auto texture = file->xml ? nullptr : DecodeUtil::decodeData(*file);
        // Skips the descriptions and whatever failed to decode; decodeData has already logged the
        // failure.
        if (!texture) continue;
        if (texture->page()->isSlow()) texture->prepare();
        if (auto atlas = atlases.find(file->fileName); atlas != atlases.end())
            assetManager().addAtlas(texture, atlas->second);
        else
            assetManager().add(file->fileName, texture);
    }
}
