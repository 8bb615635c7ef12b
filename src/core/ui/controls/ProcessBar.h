#pragma once
#include "core/ui/controls/Component.h"
#include "core/ui/controls/Text.h"
#include "engine/display/Tween.h"
#include "engine/display/shapes.h"

// A fraction shown as a bar on a stretched bed, with an optional text in the middle.
class ProcessBar : public Component {
public:
    using Component::styleName;
    void styleName(const std::string& path) override;

    double num() const { return num_; }
    void num(double fraction);               // 0 to 1
    bool isEffect = false;                   // the fill glides there in half a second
    Callback<void()> tweenCompleteCallback;  // a glide has ended, or num() was told what it holds already

    // As it is. An empty one leaves the text that shows.
    void text(const std::string& value) { change(words_, value, Stale::text); }
    void color(uint32_t value) { change(color_, value, Stale::text); }
    void processSize(double width, double height);  // of the full fill
    // Of the fill. A new one starts in its own size.
    void bar(const std::string& texture) { change(bar_, texture, Stale::skin | Stale::data); }
    void destroy() override;

protected:
    void draw() override;

private:
    void refreshFill();

    double num_ = NaN, fullWidth_ = 0, fullHeight_ = 0;
    std::string bed_, bar_, words_, font_;
    Rect grid_;
    uint32_t color_ = 0;
    int letterSize_ = 0;
    Ref<engine::NineSlice> background_;
    Ref<engine::Image> fill_;
    Ref<Text> label_;
    engine::Tween glide_;
};
