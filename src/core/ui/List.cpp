/*
 * Shows items through a pool of cells inside a Scroller. New data marks the list stale; the next
 * draw() takes all cells back, measure() estimates where each row starts, and arrange() gives
 * cells to the rows in view. Scrolling runs arrange() alone, through onScroll. Cells wander
 * between shown_ and spare_, and place() corrects starts_ when a cell's real length differs from
 * the estimate.
 */
#include "core/ui/List.h"

#include "core/res/Resource.h"
#include "core/res/textures.h"
#include "core/ui/attributes.h"

namespace {

// Shows a layout's cells without a game's data.
class TestBaseCell : public BaseCell {
public:
    explicit TestBaseCell(const std::string& style) : BaseCell(style) {}
    void fill(const Value&) override
    {
        // A cell is filled again each time it is reused, so the children are built just the first
        // time.
        if (childCount() == 0) autoFillComponents(Resource::getStyle(styleName()));
    }
};

bool isHeader(const Value& item) { return item.is<CellStyleData>() != nullptr; }

}  // namespace

void List::styleName(const std::string& path)
{
    Group::styleName(path);
    const Style& style = Resource::getStyle(path);
    const std::string way = attributes::text(style, "layoutType", "v");
    // Any word other than "h" and "tiles" gives a vertical list.
    way_ = way == "h" ? Way::horizontal : way == "tiles" ? Way::tiles : Way::vertical;
    gap_ = attributes::number(style, "gap", 5);
    rowGap_ = attributes::number(style, "verticalGap");
    columnGap_ = attributes::number(style, "horizontalGap");
    left_ = attributes::number(style, "paddingLeft");
    right_ = attributes::number(style, "paddingRight");
    top_ = attributes::number(style, "paddingTop");
    bottom_ = attributes::number(style, "paddingBottom");
    thumb_ = attributes::text(style, "scrollbarSkin");
    // Two numbers with a comma: "10,4" sets thumbFirst_ to 10 and thumbStretch_ to 4. Without a
    // comma there is no thumb, even if a skin is named.
    const std::string split = attributes::text(style, "scrollbarScale3");
    const size_t comma = split.find(',');
    if (comma == std::string::npos)
        thumb_.clear();
    else
        thumbFirst_ = toNumber(split.substr(0, comma)), thumbStretch_ = toNumber(split.substr(comma + 1));

    editCell_ = attributes::text(style, "cellStyle");
    if (isEditMode && !editCell_.empty()) {
        setCellRender([this] { return Ref<BaseCell>(make<TestBaseCell>(editCell_)); });
        // A negative count becomes 0, since a vector cannot take it as its size.
        dataProvider(
            Value::list(std::vector<Value>(size_t(std::max(0.0, attributes::number(style, "editDataCnt", 10))), Value(0))));
    }
    invalidate(Stale::skin);
}

void List::setCellRender(std::function<Ref<BaseCell>()> make)
{
    makeCell_ = std::move(make);
    // Cells of the former kind must not be handed out again, so both the shown and the spare ones
    // go. The next draw() fills the view with new ones.
    for (Shown& shown : shown_) shown.cell->destroy();
    for (auto& cell : spare_) cell->destroy();
    shown_.clear();
    spare_.clear();
    invalidate(Stale::data);
}

void List::dataProvider(Value items)
{
    items_ = std::move(items);
    invalidate(Stale::data);
}

void List::refresh() { invalidate(Stale::data); }

void List::updateDataByIndex(int index, Value item)
{
    if (index < 0 || size_t(index) >= items_.size()) return;
    items_.set(index, item);
    // A row out of view has no cell to tell; it reads the new item from items_ when it comes into
    // view.
    if (BaseCell* cell = getRenderByIndex(index)) cell->data(std::move(item));
}

void List::addItem(Value item)
{
    items_.push(std::move(item));
    invalidate(Stale::data);
}

BaseCell* List::getRenderByIndex(int index) const
{
    auto found = std::find_if(shown_.begin(), shown_.end(), [index](const Shown& shown) { return shown.index == index; });
    return found == shown_.end() ? nullptr : found->cell.get();
}

void List::updateListPositionByPosition(double position)
{
    if (scroller_) scroller_->scrollTo(position);
}

void List::makeScroller()
{
    // Made at the first draw, with the size and direction known by then. The direction is passed
    // here alone, and onScroll is set last, so that setting up the scroller does not call
    // arrange().
    add(scroller_ = make<Scroller>(width(), height(), way_ == Way::horizontal));
    scroller_->onScroll = [this] { arrange(); };
    if (!thumb_.empty()) scroller_->thumb(Resource::getTexture(thumb_), thumbFirst_, thumbStretch_);
}

void List::draw()
{
    Group::draw();
    if (!scroller_) makeScroller();
    if (isInvalid(Stale::size)) scroller_->resize(width(), height());
    // Without a factory there is nothing to show yet. setCellRender() marks the data stale again,
    // so it may be called before or after dataProvider().
    if (!isInvalid(Stale::data) || !makeCell_) return;
    // All that is shown gets its row again: its record may have changed in place.
    for (Shown& shown : shown_) reuse(std::move(shown.cell));
    shown_.clear();
    measure();
    arrange();
}

// Where each row of cells starts. What has not been seen is taken to be as long as the first of its kind.
void List::measure()
{
    const std::vector<Value>& items = items_.items();
    // Fills a real cell with the first item of the kind, reads its length and puts it back into
    // the pool. A kind that does not occur has length 0.
    auto lengthOfFirst = [&](bool header) {
        auto first = std::find_if(items.begin(), items.end(), [header](const Value& item) { return isHeader(item) == header; });
        if (first == items.end()) return 0.0;
        Ref<BaseCell> cell = cellFor(int(first - items.begin()));
        tileWidth_ = cell->width();
        double length = lengthOf(*cell);
        reuse(std::move(cell));
        return length;
    };
    if (way_ != Way::tiles) headerLength_ = lengthOfFirst(true);
    // Entries are measured after headers, so that tileWidth_ ends up as the width of an entry when
    // there is one.
    entryLength_ = lengthOfFirst(false);

    const double room = width() - left_ - right_;
    // The last column needs no gap behind it, hence the gap added to the room: 320 points with
    // tiles of 100 and gaps of 10 give 330 / 110 = 3 columns. There is at least one, however
    // narrow the room.
    columns_ = way_ == Way::tiles && tileWidth_ > 0 ? std::max(1, int((room + columnGap_) / (tileWidth_ + columnGap_))) : 1;
    const double gap = way_ == Way::tiles ? rowGap_ : gap_;
    double start = way_ == Way::horizontal ? left_ : top_;
    starts_.clear();
    // One start for each row, then the end. Three entries of 40 with a gap of 5 and no padding
    // give 0, 45, 90 and 135; the content is 130 long, without the last gap.
    for (size_t i = 0; i < items.size(); i += size_t(columns_)) {
        starts_.push_back(start);
        start += (way_ != Way::tiles && isHeader(items[i]) ? headerLength_ : entryLength_) + gap;
    }
    starts_.push_back(start);
    scroller_->contentLength(start - (items.empty() ? 0 : gap) + (way_ == Way::horizontal ? right_ : bottom_));
}

// Gives cells to the rows in view and takes them from those that have left it.
void List::arrange()
{
    // place() can change the content's length, which may make the scroller call back here; the
    // flag stops that second pass from changing shown_ during the first. Fewer than two starts
    // means that nothing is measured yet or the list is empty.
    if (arranging_ || starts_.size() < 2) return;
    arranging_ = true;
    engine::Finally done([this] { arranging_ = false; });

    const double from = scroller_->position(), to = from + scroller_->viewLength();
    // The last row that starts at or before the place: with starts 0, 45, 90 and the end 135,
    // place 50 gives row 1. The end is left out of the search, so places past it give the last
    // row. A place before the first row gives -1, which the callers raise to 0.
    auto rowAt = [this](double place) {
        return int(std::upper_bound(starts_.begin(), starts_.end() - 1, place) - starts_.begin()) - 1;
    };
    const int count = int(items_.size());
    const int first = std::max(0, rowAt(from)) * columns_;
    // The last row may be incomplete: 7 items in 3 columns give 9 for row 2, cut to 7.
    const int last = std::min(count, (std::max(0, rowAt(to)) + 1) * columns_);

    // Cells that left the view are freed first, so that the loop below can take them instead of
    // making new ones.
    std::erase_if(shown_, [&](Shown& shown) {
        if (shown.index >= first && shown.index < last) return false;
        reuse(std::move(shown.cell));
        return true;
    });
    for (int index = first; index < last; ++index) {
        if (getRenderByIndex(index)) continue;
        Ref<BaseCell> cell = cellFor(index);
        shown_.push_back({index, cell});
        place(*cell, index);
    }
}

void List::place(BaseCell& cell, int index)
{
    const size_t row = size_t(rowOf(index));
    const double start = starts_[row];
    // A horizontal row keeps its measured start and is centred between the top and bottom padding.
    if (way_ == Way::horizontal) return cell.move(start, top_ + (height() - top_ - bottom_ - cell.height()) / 2);
    const double room = width() - left_ - right_;
    const double used = columns_ * cell.width() + (columns_ - 1) * columnGap_;
    // The columns are centred as a block: in 340 points, three tiles of 100 with gaps of 10 use
    // 320, so they begin at 10, 120 and 230.
    cell.move(left_ + (room - used) / 2 + (index % columns_) * (cell.width() + columnGap_), start);

    // A row that turned out longer or shorter moves all behind it.
    const double gap = way_ == Way::tiles ? rowGap_ : gap_;
    // If a row starts at 45, the next at 90, and the cell turns out 60 long with a gap of 5, the
    // difference is 20 and all later starts move by 20. Rows with several columns keep the
    // estimate, and less than half a point is ignored.
    const double difference = start + lengthOf(cell) + gap - starts_[row + 1];
    if (columns_ > 1 || std::abs(difference) < 0.5) return;
    for (size_t i = row + 1; i < starts_.size(); ++i) starts_[i] += difference;
    scroller_->contentLength(starts_.back() - gap + bottom_);
}

Ref<BaseCell> List::cellFor(int index)
{
    Ref<BaseCell> cell;
    if (spare_.empty()) {
        cell = makeCell_();
        cell->list_ = this;
    } else {
        cell = std::move(spare_.back());
        spare_.pop_back();
    }
    // The index is set before data(), so a cell can rely on it while it fills itself. The pool
    // does not separate headers from entries: a cell must be able to show either after the other.
    cell->index_ = index;
    scroller_->content()->add(cell);
    cell->visible(true);
    guard("row", [&] { cell->data(items_[index]); });
    return cell;
}

void List::reuse(Ref<BaseCell> cell)
{
    // The cell is hidden but stays ready in the pool, and -1 says that it stands for no row.
    cell->index_ = -1;
    cell->visible(false);
    spare_.push_back(std::move(cell));
}

void List::destroy()
{
    // Spare cells still hold the data of their last row, so they are emptied too, before the base
    // class takes the tree apart.
    for (auto& cell : spare_) guard("row", [&] { cell->data({}); });
    for (auto& shown : shown_) guard("row", [&] { shown.cell->data({}); });
    spare_.clear();
    shown_.clear();
    Group::destroy();
}
