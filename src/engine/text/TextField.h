#pragma once
#include <string>
#include <vector>

#include "engine/display/DisplayObject.h"

namespace engine {

enum class AutoSize { none, vertical, horizontal };  // which way the box grows with its text

struct TextStyle {
    std::string font;  // a bitmap font's name; any other name, "Verdana" among them, is the packaged font
    double size = 25;
    uint32_t color = 0x000000;
    bool bold = false;
    std::string align = "left";  // left, center, right
    std::string valign = "top";  // top, center, bottom
    bool wordWrap = true;
    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

struct Link {
    std::string href;
    std::vector<Rect> places;  // one for each line that it runs over, in the field's points
};

// Text in a box. Plain, or HTML of a small subset: FONT with COLOR and SIZE, A with HREF, B, BR, nested,
// in either case; other tags are dropped and nothing is ever loaded. Sizes are measured at once.
class TextField : public DisplayObject {
public:
    TextField(double width, double height, std::string text = "", TextStyle style = {});
    ~TextField() override;

    const std::string& text() const { return text_; }
    void text(std::string_view value);
    void append(std::string_view more);
    bool html() const { return html_; }
    void html(bool on);
    const TextStyle& style() const { return style_; }
    void style(TextStyle value);
    AutoSize autoSize() const { return autoSize_; }
    void autoSize(AutoSize value);
    // A text that needs more than this is drawn smaller, and ends in "…" where it could not be read. 0: there is no limit.
    void room(double width, double height);
    static constexpr double leastReadable = 16;  // points, on a phone at arm's length

    double width() const override;  // the box, not a scale
    void width(double value) override;
    double height() const override;
    void height(double value) override;

    Rect textBounds() const;  // of the whole text, in the field's points; lines without room in the box are not shown
    bool isCut() const;       // ends in "…"
    bool isTooSmall() const;  // to be read, as it is drawn
    int lineCount() const;
    const std::vector<Link>& links() const;
    double placeOf(size_t letter) const;  // for editors: the x where it begins, plus the box's width for each line above

    Rect localBounds() const override;
    void paint(Painter& painter) override;

private:
    struct Shown;
    const Shown& shown() const;
    template <class Property, class Value> void relayout(Property& property, Value&& value);  // as set()

    std::string text_;
    TextStyle style_;
    double width_, height_;
    Point room_;
    bool html_ = false;
    AutoSize autoSize_ = AutoSize::none;
    std::unique_ptr<Shown> shown_;  // laid out when somebody asks
};

}  // namespace engine
