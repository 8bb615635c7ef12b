#pragma once
#include "core/mvc/ICache.h"
#include "core/ui/UIConst.h"
#include "core/ui/controls/Text.h"
#include "engine/display/shapes.h"

// Small things that several screens show.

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
