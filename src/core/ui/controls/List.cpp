/*
 * Shows a long row of data with cells for the lines in view, and reuses them as the list scrolls.
 * Setters store their value and call change(); update(), run by draw() and by scrolling, then
 * makes room for rows added above, refills stale cells, measures and arranges. starts_ holds where
 * each line begins, plus one entry for the end, and is at first an estimate from one usual cell;
 * showLine() corrects it when the real cells are known. A cell is either in shown_ with its row's
 * index or waits in spare_.
 */
#include "core/ui/controls/List.h"

#include "core/res/Resource.h"
#include "core/res/textures.h"
#include "core/ui/UIConst.h"
#include "core/ui/controls/attributes.h"
#include "engine/display/Stage.h"

namespace {

// Against cells that change their list, or their own length, whenever they are filled.
constexpr int MOST_UPDATES = 4, MOST_ARRANGEMENTS = 500;

// Shows a layout's cells without a game's data.
struct TestBaseCell : BaseCell {
    using BaseCell::BaseCell;
    void fill(const Value&) override {}
};

}  // namespace

List::List()
{
    part("getRenderByIndex", [this](const Value& index) { return getRenderByIndex(index.integer()); });
}

void List::styleName(const std::string& path)
{
    Group::styleName(path);
    const Style& style = Resource::getStyle(path);
    const std::string way = attributes::text(style, "layoutType", "v");
    // Any other layoutType is taken as vertical.
    way_ = way == "h" ? Way::horizontal : way == "tiles" ? Way::tiles : Way::vertical;
    gap_ = way_ == Way::tiles ? attributes::number(style, "verticalGap") : attributes::number(style, "gap", 5);
    columnGap_ = attributes::number(style, "horizontalGap");
    left_ = attributes::number(style, "paddingLeft");
    right_ = attributes::number(style, "paddingRight");
    top_ = attributes::number(style, "paddingTop");
    bottom_ = attributes::number(style, "paddingBottom");
    thumb_ = attributes::text(style, "scrollbarSkin");
    thumbSplit_ = attributes::text(style, "scrollbarScale3");

    const std::string cell = attributes::text(style, "cellStyle");
    if (!isEditMode || cell.empty()) return;
    setCellRender([cell] { return Ref<BaseCell>(make<TestBaseCell>(cell)); });
    dataProvider(std::vector<Value>(size_t(std::max(0.0, attributes::number(style, "editDataCnt", 10))), Value(0)));
    // Set last, because setCellRender() clears it. The next setCellRender(), the screen's own,
    // then sees it and removes the sample rows.
    showsSamples_ = true;
}

void List::setCellRender(std::function<Ref<BaseCell>()> make)
{
    if (std::exchange(showsSamples_, false)) dataProvider(Value());
    makeCell_ = std::move(make);
    // The old cells are not dropped here but at the start of the next round of update(), as one of
    // them may be making this call.
    hasNewCells_ = true;
    change();
}

void List::dataProvider(Value rows)
{
    rows_ = std::move(rows);
    // These rows are not the old ones moved down, so no room is owed above.
    newAbove_ = 0;
    refresh();
}

void List::refresh()
{
    for (Shown& shown : shown_) shown.isStale = true;
    change();
}

void List::growAbove(Value rows, int count)
{
    // Summed before dataProvider() resets it: 3 new rows and then 2 within one frame make room for
    // 5.
    const int all = newAbove_ + count;
    dataProvider(std::move(rows));
    newAbove_ = all;
}

void List::updateDataByIndex(int index, Value row)
{
    if (index < 0 || index >= rowCount()) return;
    rows_.set(index, std::move(row));
    // A row out of view needs no mark, as it is filled when it gets a cell. The |= keeps a mark
    // set earlier.
    for (Shown& shown : shown_) shown.isStale |= shown.index == index;
    change();
}

void List::addItem(Value row)
{
    rows_.push(std::move(row));
    change();
}

void List::change()
{
    isChanged_ = true;
    invalidate(Stale::data);
}

BaseCell* List::getRenderByIndex(int index) const
{
    auto found = std::find_if(shown_.begin(), shown_.end(), [index](const Shown& shown) { return shown.index == index; });
    return found == shown_.end() ? nullptr : found->cell.get();
}

void List::updateListPositionByPosition(double position)
{
    goal_ = position;
    change();
    // Draws at once, so that the list stands there on return. Called from within a draw, this does
    // nothing, and the running update() takes goal_ in its next round.
    validate();
}

void List::draw()
{
    Group::draw();
    if (!scroller_) makeScroller();
    update();
}

void List::update()
{
    // Moving the scroller or filling a cell can lead back here. The inner call leaves, and a
    // change it brought is seen by the loop through isChanged_.
    if (isUpdating_) return;
    const Ref<List> alive(this);
    isUpdating_ = true;
    engine::Finally done([this] { isUpdating_ = false; });
    for (int round = 0; round < MOST_UPDATES && (round == 0 || isChanged_) && !destroyed(); ++round) {
        isChanged_ = false;
        if (std::exchange(hasNewCells_, false)) dropCells();
        if (scroller_->width() != width() || scroller_->height() != height()) {
            // Another size may hold another number of columns, so measure() has to begin anew.
            starts_.clear();
            scroller_->resize(width(), height());
        }
        if (!makeCell_) break;
        // Comes before refill(), which compares each cell with the row at its index: the indices
        // must already fit the new rows.
        makeRoomAbove();
        refill();
        measure();
        arrange();
    }
    // destroy() leaves the cells to this line when it is called during an update.
    if (destroyed()) dropCells();
}

void List::dropCells()
{
    starts_.clear();
    // The lists are emptied before their cells are destroyed, so a clear() that calls back into
    // the list finds none of them.
    for (const Shown& shown : std::exchange(shown_, {})) shown.cell->destroy();
    for (const auto& cell : std::exchange(spare_, {})) cell->destroy();
}

void List::makeScroller()
{
    add(scroller_ = make<Scroller>(width(), height(), way_ == Way::horizontal));
    scroller_->onScroll = {this, &List::update};
    const size_t comma = thumbSplit_.find(',');
    // The thumb needs a skin and two numbers, such as "6,8"; without the comma there is none.
    if (thumb_.empty() || comma == std::string::npos) return;
    scroller_->thumb(Resource::getTexture(thumb_), toNumber(thumbSplit_.substr(0, comma)),
                     toNumber(thumbSplit_.substr(comma + 1)));
}

void List::makeRoomAbove()
{
    const int count = std::exchange(newAbove_, 0);
    // With several columns new rows would also move within their lines, so this works for one
    // column only.
    if (count == 0 || starts_.empty() || columns_ > 1) return;
    for (Shown& shown : shown_) shown.cell->index_ = shown.index += count;
    // With 2 new rows, a usual length of 40 and a gap of 5, the room is 90: starts 0, 45, 90
    // become 90, 135, 180, and 45 and 0 are put before them.
    const double room = count * (usualLength_ + gap_);
    for (double& start : starts_) start += room;
    for (int line = 0; line < count; ++line) starts_.insert(starts_.begin(), starts_.front() - usualLength_ - gap_);
    tellLength();
    if (scroller_->position() < UIConst::TOUCH_MOVE_DIS)
        goal_ = goal_.value_or(0);  // who is at the beginning sees what is new
    else
        scroller_->shift(room);
}

// A row keeps its cell, so that a press on it goes on.
void List::refill()
{
    for (Shown& shown : shown_) {
        if (shown.index >= rowCount()) {
            reuse(shown);
        } else if (std::exchange(shown.isStale, false)) {
            BaseCell& cell = *shown.cell;
            // When the row has really changed, a press begun on the old content must not end as a
            // tap on the new.
            if (!cell.data().isStill(rows_[shown.index])) engine::Stage::instance().cancelTouchOn(&cell);
            fill(cell);
        }
    }
    std::erase_if(shown_, [](const Shown& shown) { return !shown.cell; });
}

// Where the lines begin. Those that were there keep their places.
void List::measure()
{
    if (rowCount() == 0) {
        starts_.clear();
        return tellLength();
    }
    if (starts_.empty()) {
        const auto& rows = rows_.items();
        // Dividers and headers may have another length, so the first ordinary row is the measure;
        // if there is none, row 0 serves.
        auto entry = std::find_if(rows.begin(), rows.end(), [](const Value& row) { return !row.is<CellStyleData>(); });
        const BaseCell& cell = cellAt(entry == rows.end() ? 0 : int(entry - rows.begin()));
        usualLength_ = lengthOf(cell);
        // The last column needs no gap after it, so the room gets one more. At width 330 without
        // padding, cells of 100 and gaps of 10 give 340 / 110, so 3 columns.
        const double room = width() - left_ - right_ + columnGap_, column = cell.width() + columnGap_;
        columns_ = way_ == Way::tiles && column > 0 ? std::max(1, int(room / column)) : 1;
        starts_ = {way_ == Way::horizontal ? left_ : top_};
    }
    // Rounded up: 7 rows in 3 columns take 3 lines, and starts_ gets 4 entries.
    const size_t lines = size_t(rowCount() + columns_ - 1) / size_t(columns_);
    while (starts_.size() <= lines) starts_.push_back(starts_.back() + usualLength_ + gap_);
    starts_.resize(lines + 1);
    tellLength();
}

void List::tellLength()
{
    const double end = way_ == Way::horizontal ? right_ : bottom_;
    // The last entry lies one gap behind the last line. Starts 0, 45, 90 with a gap of 5 and an
    // end padding of 10 give a length of 95.
    scroller_->contentLength(starts_.empty() ? 0 : starts_.back() - gap_ + end);
}

int List::lineAt(double position) const
{
    const auto next = std::upper_bound(starts_.begin(), starts_.end() - 1, position);
    return std::max(0, int(next - starts_.begin()) - 1);
}

// Rows that come into view may turn out longer or shorter than they were taken for, which moves the end, and
// with it a view that has to stay before it.
void List::arrange()
{
    const std::optional<double> goal = std::exchange(goal_, {});
    if (starts_.empty()) return;
    if (goal) scroller_->scrollTo(*goal);
    // Repeats until correcting the length no longer moves the view; the goal is sought again each
    // time, as the lines before it may have grown.
    for (int round = 0; round < MOST_ARRANGEMENTS && !destroyed(); ++round) {
        fillView();
        const double filled = scroller_->position();
        tellLength();
        if (goal) scroller_->scrollTo(*goal);
        if (scroller_->position() == filled) break;
    }
    double edge = 0;
    for (const Shown& shown : shown_) {
        place(shown);
        const BaseCell& cell = *shown.cell;
        edge = std::max(edge, way_ == Way::horizontal ? cell.y() + cell.height() : cell.x() + cell.width());
    }
    scroller_->contentEdge(edge);
}

// Gives cells to the lines in view and takes them from those that have left it.
void List::fillView()
{
    const int first = lineAt(scroller_->position()), last = lineAt(scroller_->position() + scroller_->viewLength());
    int held = last + 1;
    for (Shown& shown : shown_) {
        const int line = shown.index / columns_;
        if (line < first || line > last)
            reuse(shown);
        else
            held = std::min(held, line);
    }
    std::erase_if(shown_, [](const Shown& shown) { return !shown.cell; });
    // No line in view has kept its cell, as after a long jump, so filling begins at the first one.
    if (held > last) held = first;

    // What was in view stays there: the room below it is filled first, then that above.
    const auto start = [this](int line) { return starts_[size_t(line)] - scroller_->position(); };
    const int count = int(starts_.size()) - 1;
    for (int line = held; line < count && (line == held || start(line) < scroller_->viewLength()); ++line) showLine(line);
    // Going up, a line that proves 20 longer pushes all below it down by 20; shifting the view by
    // as much keeps them still on screen.
    for (int line = held; line > 0 && start(line) > 0;)
        if (const double growth = showLine(--line)) scroller_->shift(growth);
}

// Returns how much longer the line is than it was taken for.
double List::showLine(int line)
{
    double length = 0;
    for (int index = line * columns_; index < std::min(rowCount(), (line + 1) * columns_); ++index)
        length = std::max(length, lengthOf(cellAt(index)));
    // A line from 45 with the next at 90, a real length of 60 and a gap of 5 has grown by 20, and
    // every later start moves with it.
    const double growth = starts_[size_t(line)] + length + gap_ - starts_[size_t(line) + 1];
    if (growth != 0)
        for (size_t i = size_t(line) + 1; i < starts_.size(); ++i) starts_[i] += growth;
    return growth;
}

void List::place(const Shown& shown)
{
    BaseCell& cell = *shown.cell;
    const double start = starts_[size_t(shown.index / columns_)];
    // Centred across the list: a cell 80 high in a list of 100 without padding stands at 10.
    if (way_ == Way::horizontal) return cell.move(start, top_ + (height() - top_ - bottom_ - cell.height()) / 2);
    const double column = cell.width() + columnGap_;
    // What the columns leave over is halved between both sides. At width 330, 3 columns of 100
    // with gaps of 10 leave 10, so they begin at 5, 115 and 225.
    const double room = width() - left_ - right_ - columns_ * column + columnGap_;
    cell.move(left_ + room / 2 + shown.index % columns_ * column, start);
}

BaseCell& List::cellAt(int index)
{
    if (BaseCell* cell = getRenderByIndex(index)) return *cell;
    if (spare_.empty()) spare_.push_back(std::function(makeCell_)());  // a copy: the new cell may set another
    Ref<BaseCell> cell = std::move(spare_.back());
    spare_.pop_back();
    // Index and entry have to be set before fill(), which reads the row by cell.index().
    cell->index_ = index;
    shown_.push_back({index, cell});
    scroller_->content()->add(cell);
    fill(*cell);
    if (autoMove) slideIn(shown_.back());
    return *cell;
}

void List::fill(BaseCell& cell)
{
    // Checked for each cell, as filling an earlier one may have shortened the rows or destroyed
    // the list.
    if (!destroyed() && cell.index() < rowCount()) guard("row", [&] { cell.data(rows_[cell.index()]); });
}

void List::slideIn(Shown& shown)
{
    BaseCell& cell = *shown.cell;
    // An index slides in once, and only if it fits into the first view: in a list 450 high with
    // cells of 100 these are rows 0 to 3, delayed by 0.2 to 0.35.
    if (way_ == Way::tiles || (shown.index + 1) * cell.height() > height() || !entered_.insert(shown.index).second) return;
    // Moves the pivot and not x, which place() sets again at each arrangement.
    cell.pivotX(-cell.width());
    shown.entrance = engine::Tween::run(&cell, 0.4, {{"pivotX", 0}}, {.easing = "easeOut", .delay = shown.index * 0.05 + 0.2});
}

// Leaves the entry without a cell.
void List::reuse(Shown& shown)
{
    // A slide cut short would leave the pivot off, and the cell's next row would stand beside its
    // place.
    if (shown.entrance.running()) shown.cell->pivotX(0);
    shown.entrance.stop();
    spare_.push_back(std::exchange(shown.cell, nullptr));
    spare_.back()->removeFromParent();
}

void List::destroy()
{
    const Ref<List> alive(this);
    Group::destroy();
    // During an update the code further up still uses the cells, so update() drops them when it
    // ends.
    if (!isUpdating_) dropCells();
}
