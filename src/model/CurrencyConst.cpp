/*
 * Turns a currency type into a name to show or an icon's texture, with a fixed fallback text for
 * other types.
 */
#include "model/CurrencyConst.h"

#include "core/res/URLConst.h"
#include "core/res/lang.h"

std::string CurrencyConst::getCurrencyNameByType(int32_t type)
{
    // Given diamonds share the name of bought ones, so 5 is looked up as 4.
    if (type == PRIZE_YUANBAO) type = YUANBAO;
    // ITEM is 1, between PHY and the range from 2 to 9, so it gets the fallback.
    bool hasName = type == PHY || (type >= COMPANY_EXP && type <= GHB);
    return hasName ? getLang(URLConst::getCurrencyDescByType(type)) : "错误";
}

std::string CurrencyConst::getCurrencyResByType(int32_t type, bool small)
{
    switch (type) {
    case PHY: return URLConst::getPowerRes(small);
    case COMPANY_EXP: return URLConst::getConpanyExpRes(small);
    case SECR_EXP: return URLConst::getExpRes(small);
    case YUANBAO:
    case PRIZE_YUANBAO: return URLConst::getDiamondRes(small);
    case COIN: return URLConst::getCoinRes(small);
    case JJCB: return URLConst::getArenaMoney(small);
    case PTB: return URLConst::getSkyscraperMoney(small);
    default: return "1000";
    }
}
