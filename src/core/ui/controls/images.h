#pragma once
#include "core/ui/controls/Component.h"
#include "engine/display/shapes.h"

// A texture stretched to the component's size by a grid: window frames, list backgrounds.
class ScaleImage : public Component {
public:
    using Component::styleName;
    void styleName(const std::string& path) override;

    const std::string& bg() const { return bg_; }
    void bg(const std::string& texture);  // by name; the grid becomes the whole texture
    Rect scale9Grid() const { return grid_; }
    void scale9Grid(Rect grid);

protected:
    void draw() override;

private:
    std::string bg_;
    Ref<engine::Texture> texture_;
    Rect grid_;
    Ref<engine::NineSlice> image_;
};

// A texture as it is: icons, portraits, frames, and full-screen pictures that are fetched.
class SkinImage : public Component {
public:
    using Component::styleName;
    void styleName(const std::string& path) override;

    const std::string& bg() const { return bg_; }
    void bg(const std::string& texture);  // by name, with its size; "" shows nothing
    const Ref<engine::Texture>& texture() const { return texture_; }
    void texture(Ref<engine::Texture> texture);
    bool isAutoLayout = false;  // follows its texture's size

    // Shows the top left part of a picture that is fetched on first use. When it has come, the event
    // "skinimg_texture_load_ok" is dispatched while texture() is still the old one.
    void loadbg(const std::string& address, int partWidth, int partHeight);

protected:
    void draw() override;

private:
    void loaded(const Ref<engine::Texture>& picture, int partWidth, int partHeight);

    std::string bg_;
    Ref<engine::Texture> texture_;
    Ref<engine::Image> image_;
};
