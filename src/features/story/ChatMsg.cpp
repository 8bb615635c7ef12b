/*
 * Types a text into a bubble frame by frame over a nine-slice background. Setters only mark what
 * is stale, and draw does the work: first the skin, then the layout, then the typing if the text
 * is new. From there aniEnterFrame adds characters until typing_ is fully shown and then takes
 * itself off the frame list. typed_ counts bytes of typing_, while the speed counts characters.
 */
#include "features/story/ChatMsg.h"

#include "core/mvc/Core.h"
#include "core/res/textures.h"
#include "core/utils/StringUtils.h"
#include "engine/base/text16.h"

namespace {
constexpr double typingFramesASecond = 30, slowestTyping = 0.1;
}

void ChatMsg::bg(const std::string& texture)
{
    if (bg_ == texture) return;
    bg_ = texture;
    bgTexture_ = Resource::getTexture(texture);
    invalidate(Stale::skin);
}

void ChatMsg::scale9Grid(Rect grid)
{
    // Written as a negated test so that NaN, which fails each comparison, is turned away too. The
    // former grid then stays.
    if (!(grid.width > 0 && grid.height > 0 && grid.x >= 0 && grid.y >= 0)) return;
    grid_ = grid;
    invalidate(Stale::skin);
}

void ChatMsg::scale9Grid(std::string_view text)
{
    const std::vector<std::string> parts = StringUtils::split(text, ',');
    if (parts.size() < 4) return;
    // Cuts the two characters of the key, so "x=50" gives 50. The keys are not read: the order
    // alone decides.
    const auto number = [&](size_t i) { return toNumber(engine::text16::cut(parts[i], 2)); };
    scale9Grid(Rect{number(0), number(1), number(2), number(3)});
}

void ChatMsg::refreshTextW(int32_t width)
{
    field_->autoSize(engine::AutoSize::none);
    field_->x(grid_.x);
    // The inset is taken off on both sides and 8 added: a width of 300 with an inset of 50 gives
    // 208.
    field_->width(width - 2 * grid_.x + 8);
}

void ChatMsg::refreshTextH(int32_t height)
{
    field_->y(grid_.y);
    field_->height(height);
}

void ChatMsg::draw()
{
    if (isInvalid(Stale::skin)) refreshSkin();
    if (isInvalid(Stale::text | Stale::layout)) {
        refreshLayout();
        // Only a changed text starts the typing again; a mere change of layout goes on where it
        // was.
        if (text() != typing_) refreshAni();
        // Puts back just the part typed so far, because the layout step runs the base class's draw
        // on the same field.
        field_->text(std::string_view(typing_).substr(0, typed_));
    }
    if (!background_) return;
    background_->width(width());
    background_->height(height());
}

void ChatMsg::refreshSkin()
{
    if (!bgTexture_) return;
    // Without a grid the whole texture becomes the stretching middle.
    const Rect grid = grid_.width > 0 ? grid_ : Rect{0, 0, double(bgTexture_->width()), double(bgTexture_->height())};
    // An existing background is given new slices in place; a new one goes in at 0, behind the
    // text.
    if (background_)
        background_->slices(bgTexture_, grid);
    else
        addAt(background_ = make<engine::NineSlice>(bgTexture_, grid), 0);
}

void ChatMsg::refreshLayout()
{
    Text::draw();
    field_->place(grid_.x, grid_.y);
    if (Component::width() > 0) field_->width(std::max(0.0, width() - 2 * grid_.x));
    if (Component::height() > 0) field_->height(std::max(0.0, height() - 2 * grid_.y));
}

void ChatMsg::refreshAni()
{
    typing_ = text();
    typed_ = dur > 0 ? 0 : typing_.size();
    // Holds for dur = 0 and for an empty text: there is nothing to type, and a run still going for
    // the former text must stop.
    if (typed_ == typing_.size()) return Core::removeFromFrameProcessList({this, &ChatMsg::aniEnterFrame});
    // 60 characters in 2 seconds make 60 / 2 / 30 = 1 a frame. 6 characters in 4 seconds would
    // make 0.05 and are raised to 0.1, so they finish early.
    everNum_ = std::max(slowestTyping, double(engine::text16::length(typing_)) / dur / typingFramesASecond);
    Core::addToFrameProcessList({this, &ChatMsg::aniEnterFrame});
}

void ChatMsg::aniEnterFrame()
{
    std::string_view rest = std::string_view(typing_).substr(typed_);
    // The fraction is carried over: at 2.5 a frame, starting from 0, 2 characters come first and
    // then 3.
    for (curEverNum_ += everNum_; curEverNum_ >= 1 && !rest.empty(); --curEverNum_) engine::text16::next(rest);
    // Whole characters still due when the text has ended are dropped, so that they do not hurry
    // the next text.
    if (curEverNum_ >= 1) curEverNum_ = 0;

    const size_t before = std::exchange(typed_, typing_.size() - rest.size());
    // Appends only the new bytes instead of setting the whole text in each frame.
    if (typed_ > before) field_->append(std::string_view(typing_).substr(before, typed_ - before));
    if (rest.empty()) Core::removeFromFrameProcessList({this, &ChatMsg::aniEnterFrame});
}
