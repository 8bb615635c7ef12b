/*
 * Looks up display names, text keys and icons by quality or currency number, including numbers
 * outside the tables.
 */
#include <gtest/gtest.h>

#include "model/CurrencyConst.h"
#include "model/SecrConst.h"

TEST(Qualities, AreColoursWithAGrade)
{
    EXPECT_EQ(SecrConst::getSecrName("Ann", 5), "Ann+2");
    EXPECT_EQ(SecrConst::getSecrName("Ann", 10), "Ann");
    EXPECT_EQ(SecrConst::getQualityDesc(9), "lang_29");
    // Valid qualities run from 1 to 10; their neighbours 0 and 11 give an empty text and resource
    // 0.
    for (int outside : {-1, 0, 11}) {
        EXPECT_EQ(SecrConst::getQualityDesc(outside), "");
        EXPECT_EQ(SecrConst::getFaceBorderResByQuality(outside), 0);
    }
}

TEST(Currencies, HaveNamesAndIcons)
{
    struct {
        int32_t type;
        // Type 9 has a name but no icon of its own, so it gets "1000" like the unknown types 1 and
        // 12, whose name means "error".
        const char *name, *icon;
    } rows[] = {{0, "currency_type_desc_0", "common_power_s.png"},
                {1, "错误", "1000"},
                {5, "currency_type_desc_4", "common_diamond_s.png"},
                {9, "currency_type_desc_9", "1000"},
                {12, "错误", "1000"}};
    for (auto& row : rows) {
        EXPECT_EQ(CurrencyConst::getCurrencyNameByType(row.type), row.name);
        EXPECT_EQ(CurrencyConst::getCurrencyResByType(row.type, true), row.icon);
    }
}
