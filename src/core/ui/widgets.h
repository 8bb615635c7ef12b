#pragma once
#include "core/mvc/ICache.h"
#include "core/res/UIConst.h"
#include "core/ui/Text.h"
#include "engine/shapes.h"

// Small things that several screens show.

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

// A row of marks of which the first are lit.
class Stars : public engine::Container, public ICache {
public:
    // Without one of the textures, unlit stars are hidden.
    void build(int count, const std::string& unlit, const std::string& lit, bool horizontal = true, double gap = 3);
    void num(int lit);
    void destroy() override { Container::destroy(); }

private:
    Ref<engine::Texture> unlit_, lit_;
};

// The trophies of a stage.
class Cups : public Stars {
public:
    Cups(int count, int space) : count_(count), space_(space) {}

private:
    void init() override;
    int count_, space_;
};

// Press and hold: after a second it calls again and again, faster and faster.
class SpeedUp : public engine::Object {
public:
    Callback<void(int repeats)> callBackFun;
    void startSpeedUp();
    void stopSpeedUp();
    bool isContinuous() const { return continuous_; }  // false: it was a single tap

private:
    void frame(int32_t now);
    double began_ = 0;
    int repeats_ = 0, frames_ = 0;
    bool continuous_ = false;
};

// A dark sheet with a clear rectangle.
class HollowMask : public engine::Container {
public:
    void drawHollowMask(int x, int y, int width, int height);
};
