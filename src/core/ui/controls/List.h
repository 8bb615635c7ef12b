#pragma once
#include <functional>
#include <optional>
#include <set>

#include "core/ui/controls/BaseCell.h"
#include "core/ui/controls/Scroller.h"
#include "core/utils/DataUtil.h"
#include "engine/display/Tween.h"

// A list that scrolls. Only the rows in view have cells. It keeps using the caller's own Value list: after
// a change of that, tell it with refresh(). A press on a row goes on while an answer tells the same record anew, by
// identityOf(); on another one neither it nor the second tap of a double tap counts.
// A cell may do anything to its list at any time: changes are noted, and the cells follow afterwards.
//
//     mailMain_mainList->setCellRender<MailBaseCell>();
//     mailMain_mainList->dataProvider(mails);
class List : public Group {
public:
    List();
    using Group::styleName;
    void styleName(const std::string& path) override;

    template <class Cell> void setCellRender()
    {
        setCellRender([] { return Ref<BaseCell>(make<Cell>()); });
    }
    void setCellRender(std::function<Ref<BaseCell>()> make);

    void dataProvider(Value rows);
    template <class Row> void dataProvider(const std::vector<Row>& rows)  // copies of these
    {
        dataProvider(DataUtil::listOf(rows));
    }
    template <class Rows> void showFromTop(const Rows& rows)
    {
        dataProvider(rows);
        updateListPositionByPosition(0);
    }
    const Value& dataProvider() const { return rows_; }
    void growAbove(Value rows, int count);         // so many are new, before the others: who has scrolled on keeps his place
    void refresh();                                // the list's content is new
    void updateDataByIndex(int index, Value row);  // harmless without data and past the end
    void addItem(Value row);
    bool autoMove = false;  // the first screenful of rows enters from the right, each of them once

    BaseCell* getRenderByIndex(int index) const;         // null while that row is out of view
    void updateListPositionByPosition(double position);  // clamped, so that a large one is the end
    double scrollPosition() const { return scroller_ ? scroller_->position() : 0; }

    void destroy() override;

protected:
    void draw() override;

private:
    enum class Way { vertical, horizontal, tiles };
    struct Shown {
        int index;
        Ref<BaseCell> cell;
        bool isStale = false;
        engine::Tween entrance = {};
    };

    void makeScroller();
    void change();
    void update();
    void dropCells();
    void makeRoomAbove();
    void refill();
    void measure();
    void tellLength();
    void arrange();
    void fillView();
    double showLine(int line);
    void place(const Shown& shown);
    void fill(BaseCell& cell);
    void slideIn(Shown& shown);
    void reuse(Shown& shown);
    BaseCell& cellAt(int index);
    double lengthOf(const BaseCell& cell) const { return way_ == Way::horizontal ? cell.width() : cell.height(); }
    int rowCount() const { return int(rows_.size()); }
    int lineAt(double position) const;

    Way way_ = Way::vertical;
    double gap_ = 5, columnGap_ = 0;
    double left_ = 0, right_ = 0, top_ = 0, bottom_ = 0;
    std::string thumb_, thumbSplit_;

    bool showsSamples_ = false;  // in edit mode, until it is given cells of its own
    Value rows_;
    std::function<Ref<BaseCell>()> makeCell_;
    Ref<Scroller> scroller_;
    std::vector<Shown> shown_;
    std::vector<Ref<BaseCell>> spare_;

    // A line is a row, or as many tiles as stand side by side. Where each begins, and the end of all, with
    // a gap behind each; a line that has not been seen yet counts as long as usual.
    std::vector<double> starts_;
    double usualLength_ = 0;
    int columns_ = 1;
    std::set<int> entered_;

    // What update() has to catch up with. Only it adds and takes cells and lines, and it is never entered twice.
    std::optional<double> goal_;
    int newAbove_ = 0;
    bool isChanged_ = false, hasNewCells_ = false, isUpdating_ = false;
};
