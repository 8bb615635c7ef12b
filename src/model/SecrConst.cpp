/*
 * Looks a quality up in one table, from which the border number, the colour's word and the name's
 * suffix all come, so that these agree.
 */
#include "model/SecrConst.h"

#include "core/res/lang.h"

namespace {

struct Grade {
    int32_t border;
    const char *word, *suffix;
};

// The returned reference outlives the call because the table and the white entry are static.
const Grade& grade(int32_t quality)
{
    static constexpr Grade white = {0, "", ""};
    // The index is the quality, so the order matters: 5 gives border 2, lang_28 and "+2", hence
    // the texture face_base_2.
    static constexpr Grade grades[] = {white,
                                       {1, "lang_27", ""},
                                       {1, "lang_27", "+1"},
                                       {2, "lang_28", ""},
                                       {2, "lang_28", "+1"},
                                       {2, "lang_28", "+2"},
                                       {3, "lang_29", ""},
                                       {3, "lang_29", "+1"},
                                       {3, "lang_29", "+2"},
                                       {3, "lang_29", "+3"},
                                       {4, "lang_30", ""}};
    // The bounds must match the table's eleven entries. A quality outside them, such as -1 or 11,
    // counts as white.
    return quality >= 0 && quality <= 10 ? grades[quality] : white;
}

}  // namespace

std::string SecrConst::getFaceNameLevelByquality(int32_t quality) { return grade(quality).suffix; }
std::string SecrConst::getSecrName(const std::string& name, int32_t quality) { return name + grade(quality).suffix; }
std::string SecrConst::getSecrName(const Value& secretary)
{
    return getSecrName(secretary[NAME].text(), secretary[QUALITY].integer());
}

std::string SecrConst::getQualityDesc(int32_t quality) { return getLang(grade(quality).word); }
int32_t SecrConst::getFaceBorderResByQuality(int32_t quality) { return grade(quality).border; }
std::string SecrConst::getSecrFaceBaseRes(int32_t quality) { return "face_base_" + std::to_string(grade(quality).border); }
