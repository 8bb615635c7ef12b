/*
 * Turns the records of units, secretaries and companies into a Look, the pictures and words that
 * heads and tips show. Ranked characters go through rankedLook(), the rest through companyLook().
 * The latter sets no base, and by that the tips know that there is no character to show.
 */
#include "widgets/looks.h"

#include "core/res/URLConst.h"
#include "model/SecrConst.h"

namespace {

Look rankedLook(std::string icon, int32_t quality, int32_t type, int32_t stars, int32_t level, std::string name, std::string desc)
{
    // The quality picks both the base and the frame, so the two match.
    return {.base = SecrConst::getSecrFaceBaseRes(quality),
            .portrait = std::move(icon),
            .frame = URLConst::getSecrQualityRes(quality),
            .badge = URLConst::getSecrTypeRes(type),
            .stars = URLConst::getSecrStarsRes(stars),
            .level = level,
            .name = std::move(name),
            .desc = std::move(desc)};
}

}  // namespace

Look lookOf(const PveCharterInfoData& unit)
{
    return rankedLook(unit.icon, unit.quality, unit.type, unit.star, unit.level, unit.name, unit.normalDesc);
}

Look lookOf(const SecrInfoData& secretary)
{
    return rankedLook(secretary.icon, secretary.quality, secretary.secrType, secretary.star, secretary.level, secretary.name,
                      secretary.desc);
}

Look companyLook(const std::string& icon, const std::string& border, std::optional<int32_t> level)
{
    // An empty icon gives an empty portrait without asking getHeadStr().
    return {.portrait = icon.empty() ? "" : URLConst::getHeadStr(icon), .frame = border, .level = level};
}

Look lookOf(const Value& record)
{
    using namespace SecrConst;
    if (const auto* unit = record.is<PveCharterInfoData>()) return lookOf(*unit);
    if (const auto* secretary = record.is<SecrInfoData>()) return lookOf(*secretary);
    if (const auto* company = record.is<CompanyInfoData>()) return lookOf(*company);
    // A record with an ICON is taken for a secretary; what is left, the empty Value included, gets
    // the company's look.
    if (!record[ICON].isNone()) {
        const int32_t quality = record[QUALITY].integer();
        // The name is put together with the quality here, while the typed records above give
        // theirs as it stands.
        return rankedLook(record[ICON].text(), quality, record[SECRTYPE].integer(), record[STAR].integer(),
                          record[LEVEL].integer(), getSecrName(record[NAME].text(), quality), record[DESC].text());
    }
    Look look = companyLook(record["icon"].text(), record["border"].text());
    // Set only when the record has one, so that a missing level is not shown as 0.
    if (!record["level"].isNone()) look.level = record["level"].integer();
    return look;
}
