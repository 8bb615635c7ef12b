#pragma once
#include "core/names.h"
#include "engine/io/Xml.h"

// What the layout files say of one element. A control reads its place from the four numbers, where 0
// counts as absent, and everything else by its attribute's name:
//
//     const Style& style = Resource::getStyle("mail_list.btn_close");
//     x(style.x);
//     if (Value skin = style["up"]; !skin.isNone()) up(skin.text());
struct Style {
    int32_t x = 0, y = 0, width = 0, height = 0;  // for this window's shape: `wide` and `tall` are in them
    std::string styleName;              // its path: the names from the root down, joined by "."; "" when it is not there
    std::string localName;              // its kind: "Group", "Button", ...
    std::vector<std::string> elements;  // the paths of its children, in display order

    // Texts as the file has them, but "true" and "false" are flags, w and h integers, rect and
    // scale9Grid rectangles. None when the element lacks the attribute.
    const Value& operator[](std::string_view attribute) const;
    void set(std::string_view attribute, Value value);

private:
    std::vector<std::pair<std::string, Value>> attributes_;
};

namespace Resource {

void addlayoutRes(const Xml& root);  // a path that is defined again replaces the earlier one

// The table's own record: copy it to change it. An unknown path gives an empty style and a line in the
// log, "" an empty one. Throws for a rectangle that is none.
const Style& getStyle(std::string_view path);
bool hasStyle(std::string_view path);

}  // namespace Resource
