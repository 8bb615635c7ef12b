/*
 * Serves time from the real clocks, or from the newest living Manual while there is one.
 */
#include "engine/base/Clock.h"

#include <chrono>

namespace engine {
namespace {

const auto started = std::chrono::steady_clock::now();
double dateShift = 0;

double ms(auto duration) { return std::chrono::duration<double, std::milli>(duration).count(); }

}  // namespace

Clock::Manual* Clock::manual_ = nullptr;

double Clock::now() { return manual_ ? manual_->now_ : ms(std::chrono::steady_clock::now() - started); }
double Clock::date() { return manual_ ? manual_->date_ : ms(std::chrono::system_clock::now().time_since_epoch()) + dateShift; }

void Clock::date(double ms)
{
    double& moved = manual_ ? manual_->date_ : dateShift;
    // date() already holds the shift, so only the difference is added: shift 50, date 1050 and
    // wanted 2000 give shift 1000.
    moved += ms - date();
}

Clock::Manual::Manual(double now, double date) : now_(now), date_(date), before_(manual_) { manual_ = this; }
// Manuals nest, so they must end in reverse order.
Clock::Manual::~Manual() { manual_ = before_; }

void Clock::Manual::advance(double ms)
{
    now_ += ms;
    date_ += ms;
}

}  // namespace engine
