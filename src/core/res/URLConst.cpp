/*
 * Builds relative paths and download addresses from the settings and a name. What lies in the
 * language folder goes through UPDATE_PATH, which reads the settings at each call, so a path asked
 * for before the config is read lacks the language. Names that pass through inFolder may be
 * swapped for a fixed one.
 */
#include "core/res/URLConst.h"

#include <fmt/format.h>

#include "core/res/Resource.h"
#include "core/ui/UIConst.h"

using Resource::settings;

namespace {

// Names come from the server and from other players' records. One that would leave its folder names no file.
std::string inFolder(std::string_view name)
{
    // "a/b" and ".." both become "missing"; a plain name such as "open.mp3" passes unchanged.
    return std::string(name == ".." || name.find_first_of("/\\") != std::string_view::npos ? "missing" : name);
}

}  // namespace

namespace URLConst {

std::string UPDATE_PATH() { return "assets/update/" + settings.LANGUAGE + "/"; }

std::string getLocalConfig() { return "assets/Config.xml"; }
// REGIONCONFIG has to end in "/", as does MODIFIEDURL below, because nothing is put between it and
// the file's name.
std::vector<std::string> getCdnRegionConfigList() { return {settings.REGIONCONFIG + "regionconfig.xml"}; }

std::vector<std::string> getResList()
{
    std::string folder = UPDATE_PATH();
    return {"assets/update/Const.xml", folder + "styleSys.xml",  folder + "style.xml", folder + "lang.xml",
            folder + "langSys.xml",    folder + "txt/names.txt", getGuide(),           "assets/card/card.xml",
            "skellanSDK.xml"};
}

std::string getTexture() { return UPDATE_PATH() + "texture/1x/"; }
std::string getFont() { return UPDATE_PATH() + "font/"; }

std::string getLocalModifiedConfig() { return "assets/config/modified.xml"; }
std::string getCdnModifiedConfig() { return settings.MODIFIEDURL + "modified.xml"; }

std::vector<std::string> getSkeletonBonesList(std::string_view resStr)
{
    // "UI_Effect2|UI_click" is cut to "UI_Effect2" and gives "assets/bones/UI_Effect2/bone.sp".
    // Without a "|" find gives npos, and the whole string is taken.
    return {fmt::format("assets/bones/{}/bone.sp", inFolder(resStr.substr(0, resStr.find('|'))))};
}
std::vector<std::string> getCardList(const std::string& res, bool isBig)
{
    return {fmt::format("assets/card/{}/{}/card.amf3", inFolder(res), isBig ? "2x" : "1x")};
}
std::string getCardBorder(const std::string& name) { return "assets/card/info/" + name + ".atf"; }
std::string getBattleMap(const std::string& res) { return "assets/swf/battlemap/" + inFolder(res) + ".atf"; }
std::string getMapPath(const std::string& name) { return "assets/swf/map/" + name + ".atf"; }
std::string getSoundPath(const std::string& name) { return UPDATE_PATH() + "sound/" + inFolder(name); }
std::string getGuide() { return UPDATE_PATH() + "guide/guide.xml"; }
std::string getStory(const Value& id) { return UPDATE_PATH() + "story/" + id.text() + ".xml"; }

// Padded to six digits: 0x00cc29 gives "00cc29" and not "cc29".
std::string getQualityColorByquality(int32_t quality) { return fmt::format("{:06x}", UIConst::qualityColor(quality)); }

}  // namespace URLConst
