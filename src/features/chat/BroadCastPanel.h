#pragma once
#include "layouts/broad_cast.h"

// The broadcast bar: a little wider than the window, with one notice on it.
class BroadCastPanel : public Group {
public:
    void init() override;

    void addText(const std::string& html);  // beyond the right edge, in place of the last one
    bool moveText(int32_t points);          // answers whether it is still on the bar

private:
    void addLink(const std::string& address, const Rect& place);

    Ref<Text> text_;
    Ref<engine::Container> links_;
};
