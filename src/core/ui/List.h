#pragma once
#include <functional>

#include "core/ui/BaseCell.h"
#include "core/ui/Scroller.h"

// A list that scrolls. Only the rows in view have cells. It keeps using the caller's own array: after a
// change of that, tell it with refresh().
//
//     mailMain_mainList->setCellRender<MailBaseCell>();
//     mailMain_mainList->dataProvider(mails);
class List : public Group {
public:
    using Group::styleName;
    void styleName(const std::string& path) override;

    template <class Cell> void setCellRender()
    {
        setCellRender([] { return Ref<BaseCell>(make<Cell>()); });
    }
    void setCellRender(std::function<Ref<BaseCell>()> make);

    void dataProvider(Value items);
    const Value& dataProvider() const { return items_; }
    void refresh();                                 // the array's content is new
    void updateDataByIndex(int index, Value item);  // harmless without data and past the end
    void addItem(Value item);

    BaseCell* getRenderByIndex(int index) const;  // null while that row is out of view
    void updateListPositionByPosition(double position);
    double scrollPosition() const { return scroller_ ? scroller_->position() : 0; }
    const Ref<Scroller>& scroller() const { return scroller_; }  // empty before the first draw

    void destroy() override;

protected:
    void draw() override;

private:
    enum class Way { vertical, horizontal, tiles };
    struct Shown {
        int index;
        Ref<BaseCell> cell;
    };

    void makeScroller();
    void measure();
    void arrange();
    void place(BaseCell& cell, int index);
    void reuse(Ref<BaseCell> cell);
    Ref<BaseCell> cellFor(int index);
    double lengthOf(const BaseCell& cell) const { return way_ == Way::horizontal ? cell.width() : cell.height(); }
    int rowOf(int index) const { return index / columns_; }

    Way way_ = Way::vertical;
    double gap_ = 5, rowGap_ = 0, columnGap_ = 0;
    double left_ = 0, right_ = 0, top_ = 0, bottom_ = 0;
    std::string thumb_;
    double thumbFirst_ = 0, thumbStretch_ = 0;

    Value items_;
    std::function<Ref<BaseCell>()> makeCell_;
    std::string editCell_;
    Ref<Scroller> scroller_;
    std::vector<Shown> shown_;
    std::vector<Ref<BaseCell>> spare_;
    std::vector<double> starts_;  // of each row of cells along the way, and the end
    double entryLength_ = 0, headerLength_ = 0, tileWidth_ = 0;
    int columns_ = 1;
    bool arranging_ = false;
};
