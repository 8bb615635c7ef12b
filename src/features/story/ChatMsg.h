#pragma once
#include "core/ui/controls/Text.h"
#include "engine/display/shapes.h"

// A speech bubble that types its text. The background stretches with its size; the text keeps its box meanwhile.
class ChatMsg : public Text {
public:
    ChatMsg() { shrinks_ = false; }

    double dur = 0;  // seconds in which the next text is typed; 0: it stands at once

    const std::string& bg() const { return bg_; }
    void bg(const std::string& texture);
    Rect scale9Grid() const { return grid_; }  // its corner is also the inset of the text
    void scale9Grid(Rect grid);
    void scale9Grid(std::string_view text);  // "x=50,y=45,w=192,h=2", in this order

    // Once it is drawn: the text's box for the size that the bubble is growing to.
    void refreshTextW(int32_t width);
    void refreshTextH(int32_t height);

protected:
    void draw() override;

private:
    void refreshSkin();
    void refreshLayout();
    void refreshAni();
    void aniEnterFrame();

    std::string bg_;
    Ref<engine::Texture> bgTexture_;
    Ref<engine::NineSlice> background_;
    Rect grid_;

    std::string typing_;  // the whole text, of which `typed_` bytes are shown
    size_t typed_ = 0;
    double everNum_ = 0, curEverNum_ = 0;  // characters for each frame, and those that are due
};
