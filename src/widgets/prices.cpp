/*
 * Puts a currency's icon and an amount into a price. The group form finds its two parts and hands
 * them to the other, which ends in warn.
 */
#include "widgets/prices.h"

#include "core/ui/controls/attributes.h"
#include "layouts/price.h"
#include "model/CurrencyConst.h"
#include "widgets/pictures.h"

void showPrice(const Ref<Group>& price, int32_t currency, int32_t amount, bool isShort)
{
    const auto parts = make<PriceBaseProxy>(price);
    showPrice(parts->priceIcon, *parts->priceNum, currency, amount, isShort);
}

void showPrice(const Ref<SkinImage>& icon, Text& number, int32_t currency, int32_t amount, bool isShort)
{
    showPicture(icon, CurrencyConst::getCurrencyResByType(currency, true));
    number.text(std::to_string(amount));
    warn(number, isShort);
}

void warn(Text& number, bool isShort)
{
    // Read from the style each time, so a call with false takes the warning back.
    number.color(attributes::color(Resource::getStyle(number.styleName()), isShort ? "shortColor" : "color", 0));
}
