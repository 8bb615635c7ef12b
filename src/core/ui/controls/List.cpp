#include "core/ui/controls/List.h"

#include "core/res/Resource.h"
#include "core/res/textures.h"
#include "core/ui/controls/attributes.h"

namespace {

// Shows a layout's cells without a game's data.
class TestBaseCell : public BaseCell {
public:
    explicit TestBaseCell(const std::string& style) : BaseCell(style) {}
    void fill(const Value&) override
    {
        if (childCount() == 0) autoFillComponents(Resource::getStyle(styleName()));
    }
};

}  // namespace

void List::styleName(const std::string& path)
{
    Group::styleName(path);
    const Style& style = Resource::getStyle(path);
    const std::string way = attributes::text(style, "layoutType", "v");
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
}

void List::setCellRender(std::function<Ref<BaseCell>()> make)
{
    makeCell_ = std::move(make);
    for (Shown& shown : shown_) shown.cell->destroy();
    for (auto& cell : spare_) cell->destroy();
    shown_.clear();
    spare_.clear();
    starts_.clear();
    invalidate(Stale::layout);
}

void List::dataProvider(Value rows)
{
    rows_ = std::move(rows);
    refresh();
}

void List::refresh() { invalidate(Stale::data); }

void List::updateDataByIndex(int index, Value row)
{
    if (index < 0 || index >= rowCount()) return;
    rows_.set(index, row);
    if (BaseCell* cell = getRenderByIndex(index)) cell->data(std::move(row));
    invalidate(Stale::layout);
}

void List::addItem(Value row)
{
    rows_.push(std::move(row));
    invalidate(Stale::layout);
}

BaseCell* List::getRenderByIndex(int index) const
{
    auto found = std::find_if(shown_.begin(), shown_.end(), [index](const Shown& shown) { return shown.index == index; });
    return found == shown_.end() ? nullptr : found->cell.get();
}

void List::updateListPositionByPosition(double position)
{
    validate();
    // Twice, because rows that come into view may turn out longer than they were taken for.
    for (int i = 0; i < 2; ++i) scroller_->scrollTo(position);
}

void List::draw()
{
    Group::draw();
    if (!scroller_) makeScroller();
    if (isInvalid(Stale::size)) {
        starts_.clear();
        scroller_->resize(width(), height());
    }
    if (!makeCell_) return;
    if (isInvalid(Stale::data)) refill();
    measure();
    arrange();
}

void List::makeScroller()
{
    add(scroller_ = make<Scroller>(width(), height(), way_ == Way::horizontal));
    scroller_->onScroll = [this] {
        if (!isInvalid(Stale::data)) arrange();
    };
    const size_t comma = thumbSplit_.find(',');
    if (thumb_.empty() || comma == std::string::npos) return;
    scroller_->thumb(Resource::getTexture(thumb_), toNumber(thumbSplit_.substr(0, comma)),
                     toNumber(thumbSplit_.substr(comma + 1)));
}

// A row keeps its cell, so that a press on it goes on.
void List::refill()
{
    std::erase_if(shown_, [this](Shown& shown) {
        const bool isLeft = shown.index >= rowCount();
        if (isLeft)
            reuse(std::move(shown.cell));
        else
            guard("row", [&] { shown.cell->data(rows_[shown.index]); });
        return isLeft;
    });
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
        auto entry = std::find_if(rows.begin(), rows.end(), [](const Value& row) { return !row.is<CellStyleData>(); });
        const BaseCell& cell = cellAt(entry == rows.end() ? 0 : int(entry - rows.begin()));
        usualLength_ = lengthOf(cell);
        const double room = width() - left_ - right_ + columnGap_, column = cell.width() + columnGap_;
        columns_ = way_ == Way::tiles && column > 0 ? std::max(1, int(room / column)) : 1;
        starts_ = {way_ == Way::horizontal ? left_ : top_};
    }
    const size_t lines = size_t(rowCount() + columns_ - 1) / size_t(columns_);
    while (starts_.size() <= lines) starts_.push_back(starts_.back() + usualLength_ + gap_);
    starts_.resize(lines + 1);
    tellLength();
}

void List::tellLength()
{
    const double end = way_ == Way::horizontal ? right_ : bottom_;
    scroller_->contentLength(starts_.empty() ? 0 : starts_.back() - gap_ + end);
}

int List::lineAt(double position) const
{
    const auto next = std::upper_bound(starts_.begin(), starts_.end() - 1, position);
    return std::max(0, int(next - starts_.begin()) - 1);
}

// Gives cells to the lines in view and takes them from those that have left it.
void List::arrange()
{
    if (arranging_ || starts_.empty()) return;
    arranging_ = true;
    engine::Finally done([this] { arranging_ = false; });

    const int first = lineAt(scroller_->position()), last = lineAt(scroller_->position() + scroller_->viewLength());
    int held = last + 1;
    std::erase_if(shown_, [&](Shown& shown) {
        const int line = shown.index / columns_;
        const bool isLeft = line < first || line > last;
        if (isLeft)
            reuse(std::move(shown.cell));
        else
            held = std::min(held, line);
        return isLeft;
    });
    if (held > last) held = first;

    // New lines may turn out longer or shorter than they were taken for: what was in view stays there, and
    // the room below it is filled first, then that above.
    const auto start = [this](int line) { return starts_[size_t(line)] - scroller_->position(); };
    const int count = int(starts_.size()) - 1;
    for (int line = held; line < count && (line == held || start(line) < scroller_->viewLength()); ++line) showLine(line);
    for (int line = held; line > 0 && start(line) > 0;)
        if (const double growth = showLine(--line)) scroller_->shift(growth);
    tellLength();
    for (const Shown& shown : shown_) place(shown);
}

// Returns how much longer the line is than it was taken for.
double List::showLine(int line)
{
    double length = 0;
    for (int index = line * columns_; index < std::min(rowCount(), (line + 1) * columns_); ++index)
        length = std::max(length, lengthOf(cellAt(index)));
    const double growth = starts_[size_t(line)] + length + gap_ - starts_[size_t(line) + 1];
    if (growth != 0)
        for (size_t i = size_t(line) + 1; i < starts_.size(); ++i) starts_[i] += growth;
    return growth;
}

void List::place(const Shown& shown)
{
    BaseCell& cell = *shown.cell;
    const double start = starts_[size_t(shown.index / columns_)];
    if (way_ == Way::horizontal) return cell.move(start, top_ + (height() - top_ - bottom_ - cell.height()) / 2);
    const double column = cell.width() + columnGap_;
    const double room = width() - left_ - right_ - columns_ * column + columnGap_;
    cell.move(left_ + room / 2 + shown.index % columns_ * column, start);
}

BaseCell& List::cellAt(int index)
{
    if (BaseCell* cell = getRenderByIndex(index)) return *cell;
    if (spare_.empty()) spare_.push_back(makeCell_());
    Ref<BaseCell> cell = std::move(spare_.back());
    spare_.pop_back();
    cell->index_ = index;
    shown_.push_back({index, cell});
    scroller_->content()->add(cell);
    guard("row", [&] { cell->data(rows_[index]); });
    return *cell;
}

void List::reuse(Ref<BaseCell> cell)
{
    cell->removeFromParent();
    spare_.push_back(std::move(cell));
}

void List::destroy()
{
    for (auto& cell : spare_) cell->destroy();
    spare_.clear();
    Group::destroy();
    shown_.clear();
}
