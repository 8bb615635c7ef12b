/*
 * Joins ids and levels to fixed prefixes and endings to make the names under which files,
 * textures, sounds and effects are asked for. The path functions are defined in the source file,
 * where some of them read the settings; the inline ones depend on their arguments alone. The
 * constants are bare names: a sound still needs getSoundPath, and an effect needs
 * getSkeletonBonesList to find its skeleton.
 */
#pragma once
#include "core/names.h"

// Where every file lies, and what every texture, sound and effect is called. Places are relative to
// the package; those of the language folder follow the configured language.
namespace URLConst {

std::string UPDATE_PATH();  // the language folder: "assets/update/zh_CN/"

// What the start loads, in this order.
std::string getLocalConfig();
// A list of one, REGIONCONFIG followed by "regionconfig.xml", so the settings must hold the values
// of Config.xml by then.
std::vector<std::string> getCdnRegionConfigList();
// The order matters where two files define the same thing: styleSys comes before style, and lang
// before langSys, so when they are kept in this order style and langSys win.
std::vector<std::string> getResList();
std::string getTexture();  // a folder
std::string getFont();     // a folder

std::string getLocalModifiedConfig();  // the list of updates that the package came with, and the newest
std::string getCdnModifiedConfig();

std::vector<std::string> getSkeletonBonesList(std::string_view resStr);  // also of "UI_Effect2|UI_click"
// isBig picks the "2x" folder below the one that res names, otherwise "1x" is taken.
std::vector<std::string> getCardList(const std::string& res, bool isBig);
std::string getCardBorder(const std::string& name);
std::string getBattleMap(const std::string& res);
std::string getMapPath(const std::string& name);
// Takes a bare file name such as "open.mp3"; one with a slash in it is turned into "missing".
std::string getSoundPath(const std::string& name);
std::string getGuide();
std::string getStory(const Value& id);

// Textures.
inline std::string getHeadStr(const Value& icon) { return "face_" + icon.text(); }
// An id of "12" gives "12_D", and the two functions below give "12_N" and "12_S".
inline std::string getChapterBuilderD(const std::string& id) { return id + "_D"; }
inline std::string getChapterBuilderN(const std::string& id) { return id + "_N"; }
inline std::string getChapterBuilderS(const std::string& id) { return id + "_S"; }
inline std::string getBuildName(const std::string& icon) { return icon + "_name"; }
// The ending ".png" belongs to the name here, unlike in getHeadStr: an icon of 2 gives
// "btn_difficult_2.png".
inline std::string getBtnDifficultRes(const Value& icon) { return "btn_difficult_" + icon.text() + ".png"; }
inline std::string getSecrQualityRes(int32_t quality) { return "face_Q_" + std::to_string(quality); }
// Zero or fewer stars give "", which a caller has to expect; 3 gives "unit_stars_3".
inline std::string getSecrStarsRes(int32_t stars) { return stars > 0 ? "unit_stars_" + std::to_string(stars) : ""; }
inline std::string getSecrTypeRes(int32_t type) { return "char_type_" + std::to_string(type); }
// One quality has two names, this one and that of getItemBaseRes: 3 makes "item_Q_3" here and
// "item_B_3" there.
inline std::string getItemQualityRes(int32_t quality) { return "item_Q_" + std::to_string(quality); }
inline std::string getItemBaseRes(int32_t quality) { return "item_B_" + std::to_string(quality); }
inline std::string getLoginBonusVipDoubleRes(int32_t level) { return "doubleBonus_" + std::to_string(level); }

// From here to getSkyscraperMoney the flag only picks the ending: "_s.png" when small, "_l.png"
// otherwise.
inline std::string getCoinRes(bool small) { return small ? "common_money_s.png" : "common_money_l.png"; }
inline std::string getDiamondRes(bool small) { return small ? "common_diamond_s.png" : "common_diamond_l.png"; }
inline std::string getPowerRes(bool small) { return small ? "common_power_s.png" : "common_power_l.png"; }
inline std::string getConpanyExpRes(bool small) { return small ? "common_conpanyExp_s.png" : "common_conpanyExp_l.png"; }
inline std::string getExpRes(bool small) { return small ? "common_Exp_s.png" : "common_Exp_l.png"; }
inline std::string getArenaMoney(bool small) { return small ? "common_arenaMoney_s.png" : "common_arenaMoney_l.png"; }
inline std::string getSkyscraperMoney(bool small)
{
    return small ? "common_skyscraperMoney_s.png" : "common_skyscraperMoney_l.png";
}

// The numbers in these names do not follow the order of the constants: read is 2 and unread is 1.
inline constexpr char mail_read[] = "mail_state2.png";
inline constexpr char mail_unread[] = "mail_state1.png";
inline constexpr char mail_itemIcon[] = "mail_state3.png";
inline constexpr char mail_award[] = "getBonus.png";
inline constexpr char pager01_off[] = "pager01_off.png";
inline constexpr char pager01_on[] = "pager01_on.png";
inline constexpr char jiangbei[] = "jiangbei";  // a cup
inline constexpr char mapBase[] = "mapBase";
inline constexpr char missionBg[] = "missionBg";
// The dot after "btn" is part of the name, where the next two have an underscore.
inline constexpr char btn_close_n[] = "btn.close_n.png";
inline constexpr char btn_toSmall_n[] = "btn_toSmall_n.png";
inline constexpr char btn_toSmall_d[] = "btn_toSmall_d.png";
inline constexpr char ranking_up[] = "ranking_up.png";
inline constexpr char ranking_down[] = "ranking_down.png";
inline constexpr char pvp_win[] = "pvp_win.png";
inline constexpr char pvp_lose[] = "pvp_lose.png";
inline constexpr char header_exp[] = "header_exp.png";
inline constexpr char header_exp2[] = "header_exp2.png";
inline constexpr char dot_r[] = "dot_r.png";
inline constexpr char tassei_on[] = "common_0060_112_tassei_on.png";  // a task that is done
inline constexpr char tassei_off[] = "common_0060_112_tassei_off.png";
inline constexpr char MAP_10000[] = "Map_10000";
inline constexpr char BUILDE_LOCK[] = "lock.png";

// Texts.
inline std::string getCurrencyDescByType(int32_t type) { return "currency_type_desc_" + std::to_string(type); }  // a key
// A finished text and not a key, unlike the one above: 12 gives "Lv.12".
inline std::string getLevStr(int32_t level) { return "Lv." + std::to_string(level); }
std::string getQualityColorByquality(int32_t quality);  // for HTML: "29cc29"

// Sounds.
inline constexpr char SOUND_MAIN_TOWN[] = "MainTown.mp3";
// Bare file names: getSoundPath turns this one into "assets/update/zh_CN/sound/se_cbtn.mp3" when
// the language is zh_CN.
inline constexpr char SOUND_BUTTON[] = "se_cbtn.mp3";
inline constexpr char SOUND_PANEL[] = "se_page.mp3";
inline constexpr char SOUND_WIN[] = "Jingle_win.mp3";
inline constexpr char SOUND_LOSE[] = "Jingle_lose.mp3";
inline constexpr char SOUND_BATTLE_BOX[] = "treasureBox_se_1.mp3";
inline constexpr char SOUND_BATTLE_CUTIN[] = "role_cutin.mp3";
inline constexpr char SOUND_BATTLE_ENERGYMAX[] = "se_energy_max.mp3";
inline constexpr char SOUND_SE_RENKUP[] = "se_rankup.mp3";
inline constexpr char SOUND_SE_STARUP[] = "se_starup.mp3";
inline constexpr char SOUND_LOGIN[] = "open.mp3";

// Effects: a skeleton and its animation. These two skeletons stay loaded for the whole run.
inline constexpr char UI_CHAPTE_EFFECTR[] = "UI_Effect|UI_chapteEffectr";
// The part before the "|" names the skeleton's folder and the part behind it the animation, so an
// animation that moves to another skeleton needs a new first half too.
inline constexpr char UI_getChar[] = "UI_Effect|UI_getChar";
// The animation is "UI_arrow_char", which the constant's name does not show.
inline constexpr char UI_EXCHANGE_EFFECTR[] = "UI_Effect|UI_arrow_char";
inline constexpr char UI_ENERGYMAX[] = "UI_Effect|UI_energyMax";
inline constexpr char UI_WIN[] = "UI_Effect|UI_win";
inline constexpr char UI_LOSE[] = "UI_Effect|UI_lose";
inline constexpr char UI_getItem[] = "UI_Effect|UI_getItem";
inline constexpr char UI_refresh[] = "UI_Effect|UI_refresh";
// From here on the skeleton is UI_Effect2, with a bone.sp of its own.
inline constexpr char UI_BAOXIANG[] = "UI_Effect2|UI_baoxiang";
inline constexpr char UI_HEADICON[] = "UI_Effect2|UI_headicion";
inline constexpr char UI_NEXTWAVE[] = "UI_Effect2|UI_nextwave";
inline constexpr char UI_LVUP[] = "UI_Effect2|UI_Lvup";
inline constexpr char UI_LVUP2[] = "UI_Effect2|UI_Lvup2";
inline constexpr char UI_LVUP3[] = "UI_Effect2|UI_Lvup3";
inline constexpr char UI_LVUP4[] = "UI_Effect2|UI_Lvup4";
inline constexpr char UI_LVUP5[] = "UI_Effect2|UI_Lvup5";
inline constexpr char UI_click[] = "UI_Effect2|UI_click";

}  // namespace URLConst
