#include "widgets/prices.h"

#include "core/ui/controls/attributes.h"
#include "layouts/price.h"
#include "model/CurrencyConst.h"
#include "widgets/pictures.h"

void showPrice(const Ref<Group>& price, int32_t currency, int32_t amount, bool isShort)
{
    const auto parts = make<PriceBaseProxy>(price);
    showPicture(parts->priceIcon, CurrencyConst::getCurrencyResByType(currency, true));
    parts->priceNum->text(std::to_string(amount));
    parts->priceNum->color(
        attributes::color(Resource::getStyle(parts->priceNum->styleName()), isShort ? "shortColor" : "color", 0));
}
