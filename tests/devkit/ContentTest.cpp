/*
 * The sample content on disk is held against the names that the world description and the code ask
 * for. textures() collects the names of pictures and atlas regions once for a test, and wanted
 * names are looked up in that set. Other tests open the files themselves with the client's
 * decoders, or look into skeletons for an animation. Failures carry the name or path and don't
 * stop the loop, so one run lists what is lacking.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "core/res/DecodeUtil.h"
#include "core/res/URLConst.h"
#include "devkit/paths.h"
#include "devkit/server/Catalogue.h"
#include "engine/text/fonts.h"
#include "model/SecrConst.h"

// What the code asks for by name is in the sample content.

namespace {

const std::string language = paths::content() + "/assets/update/zh_CN/";

// A name counts if it is a file name without extension or a region of an atlas. The stem is added
// before the extension is looked at, so single pictures are found as well.
std::set<std::string> textures()
{
    std::set<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(language + "texture/1x")) {
        pugi::xml_document atlas;
        names.insert(entry.path().stem());
        if (entry.path().extension() != ".xml") continue;
        atlas.load_file(entry.path().c_str());
        for (auto region : atlas.document_element()) names.insert(region.attribute("name").value());
    }
    return names;
}

// A file that can't be opened gives an empty text instead of an error; the decoding or searching
// that follows then fails for it.
std::string read(const std::filesystem::path& path) { return (std::ostringstream() << std::ifstream(path).rdbuf()).str(); }

TEST(Content, HasThePicturesThatTheWorldNames)
{
    const World world(paths::world());
    const Catalogue catalogue(world);
    std::vector<std::string> named;
    for (const auto& [id, item] : catalogue.items) named.push_back(item.icon);
    // A building needs two pictures, its icon and the one with _name behind it.
    for (const auto& building : catalogue.buildings) named.insert(named.end(), {building.icon, building.icon + "_name"});
    for (const auto& [id, person] : catalogue.people) {
        named.push_back(person.icon);
        for (const auto& skill : person.skills) named.push_back(skill.icon);
        for (const auto& piece : person.outfit->equipment) named.push_back(piece.icon);
        // Cards are files of their own and no texture names, so they are looked up on disk at
        // once.
        EXPECT_TRUE(std::filesystem::exists(paths::content() + "/assets/bones/" + person.card)) << person.card;
    }
    for (const char* kind : {"mission", "daily"})
        for (const Element& task : world.child("missions").children(kind)) named.push_back(task.text("icon"));
    // Faces are named by res alone in the world but carry the prefix face_ as textures, unlike the
    // borders below.
    for (const Element& face : world.child("profile").children("face")) named.push_back("face_" + face.text("res"));
    for (const Element& border : world.child("profile").children("border")) named.push_back(border.text("res"));

    const std::set<std::string> there = textures();
    for (const std::string& name : named) EXPECT_TRUE(there.contains(name)) << name;
}

TEST(Content, OpensInTheClient)
{
    std::map<std::string, int> opened;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(paths::content())) {
        std::string path = entry.path(), kind = entry.path().extension(), file = read(path);
        bool isOpen = false;
        if (kind == ".atf") {
            isOpen = !!DecodeUtil::decodeAtf(engine::asBytes(file));
        } else if (kind == ".sp") {
            // A skeleton is good when its texture part decodes and its atlas is not empty; the
            // description is not looked at here.
            auto [description, texture, atlas] = DecodeUtil::decodeSkeleton(engine::asBytes(file));
            isOpen = DecodeUtil::decodeAtf(texture) && !atlas.empty();
        } else if (kind == ".fnt") {
            // The glyphs lie beside the font under the same name: the four characters of .fnt are
            // cut off and .atf is put there.
            auto glyphs = DecodeUtil::decodeAtf(engine::asBytes(read(path.substr(0, path.size() - 4) + ".atf")));
            isOpen = engine::fonts::addBitmap("sample", glyphs, file);
        } else {
            // Other kinds of file are neither opened nor counted.
            continue;
        }
        EXPECT_TRUE(isOpen) << path;
        ++opened[kind];
    }
    // Each of the three kinds must have turned up at least once, as a folder without them would
    // otherwise pass with nothing checked.
    EXPECT_EQ(opened.size(), 3u);
    engine::fonts::removeBitmap("sample");
}

TEST(Content, HasTheTexturesThatCodeNames)
{
    using namespace URLConst;
    // A set, because several of these functions may name the same texture, which then needs one
    // look.
    std::set<std::string> wanted{mail_read,
                                 mail_unread,
                                 mail_itemIcon,
                                 mail_award,
                                 pager01_off,
                                 pager01_on,
                                 mapBase,
                                 missionBg,
                                 btn_close_n,
                                 btn_toSmall_n,
                                 btn_toSmall_d,
                                 ranking_up,
                                 ranking_down,
                                 pvp_win,
                                 pvp_lose,
                                 header_exp,
                                 header_exp2,
                                 dot_r,
                                 tassei_on,
                                 tassei_off,
                                 MAP_10000,
                                 BUILDE_LOCK,
                                 "Tipsbase.png",
                                 "1000",
                                 getChapterBuilderN(jiangbei),
                                 getChapterBuilderD(jiangbei)};
    // Each currency has a small and a large icon, chosen by the flag, so both are asked for.
    for (bool small : {true, false})
        for (auto currency :
             {getCoinRes, getDiamondRes, getPowerRes, getConpanyExpRes, getExpRes, getArenaMoney, getSkyscraperMoney})
            wanted.insert(currency(small));
    // The bounds are inclusive and differ by kind: secretaries are checked for qualities 0 to 10,
    // items for 0 to 6. A quality added in the code needs its bound raised here to be checked.
    for (int quality = 0; quality <= 10; ++quality)
        wanted.insert({getSecrQualityRes(quality), SecrConst::getSecrFaceBaseRes(quality)});
    for (int quality = 0; quality <= 6; ++quality) wanted.insert({getItemQualityRes(quality), getItemBaseRes(quality)});
    // For type 3 this asks for char_type_3, char_type_s_3 and char_type_l_3.
    for (int type = 0; type <= 5; ++type)
        for (std::string size : {"", "s_", "l_"}) wanted.insert("char_type_" + size + std::to_string(type));
    for (int stars = 1; stars <= 5; ++stars) wanted.insert(getSecrStarsRes(stars));
    for (int difficulty = 1; difficulty <= 6; ++difficulty) wanted.insert(getBtnDifficultRes(difficulty));

    auto there = textures();
    for (const std::string& name : wanted) EXPECT_TRUE(there.contains(name)) << name;
}

TEST(Content, HasTheSoundsAndEffectsThatCodeNames)
{
    using namespace URLConst;
    for (std::string sound : {SOUND_MAIN_TOWN, SOUND_BUTTON, SOUND_PANEL, SOUND_WIN, SOUND_LOSE, SOUND_BATTLE_BOX,
                              SOUND_BATTLE_CUTIN, SOUND_BATTLE_ENERGYMAX, SOUND_SE_RENKUP, SOUND_SE_STARUP, SOUND_LOGIN})
        EXPECT_TRUE(std::filesystem::exists(language + "sound/" + sound)) << sound;

    for (std::string effect :
         {UI_CHAPTE_EFFECTR, UI_getChar, UI_EXCHANGE_EFFECTR, UI_ENERGYMAX, UI_WIN, UI_LOSE, UI_getItem, UI_refresh, UI_BAOXIANG,
          UI_HEADICON, UI_NEXTWAVE, UI_LVUP, UI_LVUP2, UI_LVUP3, UI_LVUP4, UI_LVUP5, UI_click}) {
        // The first file named for the effect is opened, and of its three parts the first, the
        // description, is searched.
        auto description =
            DecodeUtil::decodeSkeleton(engine::asBytes(read(paths::content() + "/" + getSkeletonBonesList(effect)[0])))[0];
        // The animation is what follows the bar: "a|run" gives run. Without a bar find returns
        // npos, and npos + 1 wraps to 0, so the whole name is used. The search is plain text, so
        // the single space after the colon must be in the description too.
        auto animation = "\"name\": \"" + effect.substr(effect.find('|') + 1) + "\"";
        EXPECT_NE(engine::asText(description).find(animation), std::string::npos) << effect;
    }
}

}  // namespace
