#pragma once
#include <optional>

#include "model/secretaries.h"

// How somebody looks, in a head and in a tip: the names of textures, "" for what is not shown.
struct Look {
    std::string base, portrait, frame, badge, stars;
    std::optional<int32_t> level;
    std::string name, desc;
};

Look lookOf(const PveCharterInfoData& unit);
Look lookOf(const SecrInfoData& secretary);

// Any record with an `icon` and a `border` is a company's.
Look companyLook(const std::string& icon, const std::string& border, std::optional<int32_t> level = {});
template <class Record>
requires requires(Record record) { record.border; }
Look lookOf(const Record& company)
{
    if constexpr (requires { company.level; })
        return companyLook(company.icon, company.border, company.level);
    else
        return companyLook(company.icon, company.border);
}

// A secretary of the store; a map with "icon", "border" and maybe "level"; a PveCharterInfoData, SecrInfoData or
// CompanyInfoData; or nobody.
Look lookOf(const Value& record);
