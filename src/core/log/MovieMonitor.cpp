/*
 * Shows the tail of the log in a clipped window and a table of figures beside it. append() only
 * stores text and sets isNew_; drawing waits for enterFrame(), which does nothing without a
 * parent, so lines logged while the overlay is hidden appear on its first frame. About once a
 * second sample() turns the frame count into an entry of samples_, from which figures() takes the
 * rate and the average. Wrapped lines are measured in the visible field lines_ itself, so its text
 * must be set again afterwards.
 */
#include "core/log/MovieMonitor.h"

#include <fmt/format.h>

#include <numeric>

#include "engine/base/Loop.h"
#include "engine/base/text16.h"
#include "engine/display/Stage.h"
#include "engine/system/device.h"

using namespace engine;

namespace {

constexpr double logWidth = 550, logHeight = 260;
constexpr int mostLines = 100;
constexpr size_t mostBytes = 50000;  // more than those can show

int countBelow(const Container& container)
{
    int count = int(container.childCount());
    for (size_t i = 0; i < container.childCount(); ++i)
        if (auto* child = dynamic_cast<Container*>(container.child(i))) count += countBelow(*child);
    return count;
}

}  // namespace

void MovieMonitor::init()
{
    touchable(false);
    auto frame = make<Container>();
    frame->x(91);
    frame->alpha(0.6);
    Rect window{0, 0, logWidth, logHeight};
    frame->clip(&window);
    frame->add(make<Quad>(logWidth, logHeight, 0x000000));
    lines_ = make<TextField>(logWidth, logHeight, "", TextStyle{.size = 20, .color = 0x00FF00});
    lines_->autoSize(AutoSize::vertical);
    frame->add(lines_);
    add(frame);

    background_ = make<Quad>(1, 1, 0x000000);
    background_->alpha(0.8);
    add(background_);
    figures_ = make<TextField>(90, 10, "", TextStyle{.size = 9, .color = 0xFFFFFF, .wordWrap = false});
    figures_->html(true);
    figures_->autoSize(AutoSize::vertical);
    add(figures_);
    Loop::instance().frame.add({this, &MovieMonitor::enterFrame});
}

void MovieMonitor::append(const std::string& line)
{
    log_ += log_.empty() ? line : "\n" + line;
    // The text may grow to 100000 bytes before it is cut back to 50000, so the costly erase at the
    // front stays rare, even while nothing is drawn.
    if (log_.size() > 2 * mostBytes) log_.erase(0, log_.size() - mostBytes);
    isNew_ = true;
}

void MovieMonitor::enterFrame(double)
{
    if (!parent()) return;
    double now = Clock::now();
    // Comes before frames_ goes up, so the current frame counts towards the next sample.
    if (now - sampled_ > 1000) sample(now);
    ++frames_;
    msPerFrame_ = now - updated_;
    updated_ = now;
    figures_->text(figures());
    background_->size(figures_->textBounds().right(), figures_->height());
    if (isNew_) showLines();
}

void MovieMonitor::sample(double now)
{
    samples_.push_back(frames_);
    if (samples_.size() > 60) samples_.erase(samples_.begin());
    memory_ = device::usedMemory();
    mostMemory_ = std::max(memory_, mostMemory_);
    frames_ = 0;
    sampled_ = now;
}

// Long lines wrap, and count as often.
void MovieMonitor::showLines()
{
    isNew_ = false;
    lines_->text(log_);
    if (lines_->lineCount() > mostLines) {
        log_.erase(0, startOfLastLines());
        lines_->text(log_);
    }
    // Text taller than the window moves up until its end is visible: a height of 500 gives 260 -
    // 500 = -240. Shorter text stays at the top.
    lines_->y(std::min(0.0, logHeight - lines_->height()));
}

// Measures one entry after the other, from the newest. The oldest that finds room may lose its beginning.
size_t MovieMonitor::startOfLastLines()
{
    size_t start = log_.size();
    std::string_view rest = log_;
    for (int room = mostLines; room > 0 && !rest.empty();) {
        const size_t from = rest.rfind('\n') + 1;
        std::string_view entry = rest.substr(from);
        for (lines_->text(entry); lines_->lineCount() > room; lines_->text(entry)) {
            const size_t length = text16::length(entry);
            // Keeps the share of the entry that should fit, taken from its end: 1000 characters on
            // 40 lines with room for 10 lose the first 750. Wrapping is uneven, so the loop
            // measures again and cuts further if needed.
            entry = text16::cut(entry, length - length * size_t(room) / size_t(lines_->lineCount()));
        }
        start = rest.size() - entry.size();
        // A start beyond the entry's own beginning means it was shortened to fill the room, so
        // nothing older fits.
        if (start > from) break;
        room -= std::max(1, lines_->lineCount());
        rest = rest.substr(0, from > 0 ? from - 1 : 0);
    }
    return start;
}

std::string MovieMonitor::figures() const
{
    const Stage& stage = Stage::instance();
    std::string text;
    auto title = [&](const char* words) { text += fmt::format("<FONT COLOR=\"#FFAA00\">{}</FONT><BR>", words); };
    auto row = [&](const char* label, const std::string& value) {
        // Until the first sample is taken, each row shows "-", whatever value it was given.
        text += fmt::format("<FONT COLOR=\"#CCCCCC\">{}</FONT>{}<BR>", label, samples_.empty() ? "-" : value);
    };
    title("FPS MONITOR");
    row("FPS: ", fmt::format("{} / 30", samples_.empty() ? 0 : samples_.back()));
    row("Minute average: ",
        toText(nearest(std::accumulate(samples_.begin(), samples_.end(), 0.0) / double(std::max<size_t>(samples_.size(), 1)))));
    row("ms per frame: ", toText(nearest(msPerFrame_)));
    title("MEMORY MONITOR");
    row("Direct: ", fmt::format("{:.3f}", memory_));
    row("Max direct: ", fmt::format("{:.3f}", mostMemory_));
    row("Total: ", toText(device::totalMemory()));
    row("Garbage: ", "-");
    title("STAGE MONITOR");
    row("Width: ", fmt::format("{} / {}", toText(nearest(stage.width())), toText(stage.stageWidth())));
    row("Height: ", fmt::format("{} / {}", toText(nearest(stage.height())), toText(stage.stageHeight())));
    row("Children: ", std::to_string(countBelow(stage)));
    return text;
}
