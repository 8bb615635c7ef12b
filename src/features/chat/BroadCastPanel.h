#pragma once
#include "layouts/broad_cast.h"

// A link of a notice, and where it is taken to stand: every letter counts as a square of its size.
struct LinkHotArea {
    std::string data;  // the address
    Rect rect;
};
std::vector<LinkHotArea> linkAreas(std::string_view html, int32_t size);  // of tags and attributes in capitals

// The broadcast bar: a little wider than the window, with one notice on it.
class BroadCastPanel : public Group {
public:
    void init() override;

    void addText(const std::string& html);  // beyond the right edge, in place of the last one
    bool moveText(int32_t points);          // answers whether it is still on the bar

private:
    Ref<Text> text_;
    Ref<engine::Container> links_;
};
