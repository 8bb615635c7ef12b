#pragma once
#include "core/ui/controls/Component.h"
#include "engine/display/shapes.h"

// A short text as a row of pictures, one for each character: a prefix and the character name its texture.
class SkinText : public Component {
public:
    using Component::styleName;
    void styleName(const std::string& path) override;

    const std::string& text() const { return text_; }
    void text(const std::string& value);
    void texturePre(const std::string& value);
    void scale(double value);
    void align(const std::string& value) { change(align_, value, Stale::layout); }

protected:
    void draw() override;

private:
    std::string text_, prefix_, align_ = "left";
    double scale_ = 1;
    std::vector<Ref<engine::Image>> images_;  // kept for longer texts
};
