#pragma once
#include "core/ui/UIConst.h"
#include "core/ui/controls/Text.h"
#include "engine/display/shapes.h"

// The icon of a currency or an item with "x5" beside it.
class Currency : public engine::Container {
public:
    // For the text, before the first showCurrency().
    void initTextFormat(uint32_t color, int size, const std::string& font);
    void showCurrency(const std::string& icon, int count, int quality = -1);  // with a quality: its background and frame
    void ShowCurrencyByCurrencyType(int type, int count);

private:
    void show(Ref<engine::Image>& image, const std::string& texture);

    Ref<engine::Image> background_, icon_, frame_;
    Ref<Text> count_;
    engine::TextStyle format_{UIConst::FONT_NAME, 24, UIConst::COLOR_BLACK_3};
};
