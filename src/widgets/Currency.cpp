/*
 * Builds an icon with a count beside it. Images and text are made when first needed and reused, so
 * later calls only change their content.
 */
#include "widgets/Currency.h"

#include "core/res/URLConst.h"
#include "core/res/textures.h"
#include "model/CurrencyConst.h"

namespace {
constexpr double ICON_SIZE = 40;
}

void Currency::initTextFormat(uint32_t color, int size, const std::string& font) { format_ = {font, double(size), color}; }

void Currency::show(Ref<engine::Image>& image, const std::string& texture)
{
    // Images stack in the order they are first added, which is why showCurrency() goes from
    // background to icon to frame.
    if (!image) add(image = make<engine::Image>());
    image->texture(Resource::getTexture(texture));
    image->fitTexture();
    // Set after fitTexture(), so that art of any size ends up 40 by 40.
    image->width(ICON_SIZE);
    image->height(ICON_SIZE);
}

void Currency::showCurrency(const std::string& icon, int count, int quality)
{
    if (quality != -1) show(background_, URLConst::getItemBaseRes(quality));
    show(icon_, icon);
    if (quality != -1) show(frame_, URLConst::getItemQualityRes(quality));
    // The format is read only here, once.
    if (!count_) {
        add(count_ = make<Text>());
        count_->styleName(UIConst::TEXT_STYLE);
        count_->width(0);
        count_->color(format_.color);
        count_->size(int(format_.size));
        count_->fontName(format_.font);
        count_->move(ICON_SIZE, 3);
    }
    count_->text("x" + std::to_string(count));
    count_->validate();  // so that all of it can be measured
}

void Currency::ShowCurrencyByCurrencyType(int type, int count)
{
    showCurrency(CurrencyConst::getCurrencyResByType(type, true), count);
}
