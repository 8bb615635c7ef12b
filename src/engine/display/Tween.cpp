/*
 * Runs timed changes of objects' numeric properties from one shared list. Tween::run() puts a
 * state on the list and hands out a handle that refers to it weakly. State::advanceAll(), which
 * run() adds to the loop's animate, steps the states by index and afterwards takes the ended ones
 * off. A step goes through the delay, the reading of start values, move() and the callbacks.
 * Ending a state leaves it on the list until a pass sorts it out, so stop() and stopAll() may be
 * called in the middle of one.
 */
#include "engine/display/Tween.h"

#include <algorithm>

#include "engine/base/Loop.h"
#include "engine/base/guard.h"
#include "engine/base/numbers.h"

namespace engine {
namespace {

double in(double t) { return t * t * t; }
double inBack(double t) { return t * t * (2.70158 * t - 1.70158); }  // swings a tenth of the way beyond

using Easing = double (*)(double);

// Runs the curve backwards and upside down: out<in>(0.5) is 1 - 0.125 = 0.875.
template <Easing curve> double out(double t) { return 1 - curve(1 - t); }
template <Easing first, Easing second> double halves(double t)
{
    // Squeezes two curves into a half each: easeInOut gives 0.0625 at 0.25 and 0.9375 at 0.75.
    return t < 0.5 ? first(2 * t) / 2 : second(2 * t - 1) / 2 + 0.5;
}

constexpr std::pair<std::string_view, Easing> curves[] = {
    {"easeIn", in},
    {"easeOut", out<in>},
    {"easeInOut", halves<in, out<in>>},
    {"easeOutIn", halves<out<in>, in>},
    {"easeInBack", inBack},
    {"easeOutBack", out<inBack>},
    {"easeInOutBack", halves<inBack, out<inBack>>},
};

Easing easingOf(std::string_view name)
{
    for (auto [known, curve] : curves)
        if (known == name) return curve;
    return [](double t) { return t; };
}

}  // namespace

double ease(std::string_view name, double progress) { return easingOf(name)(progress); }

struct Tween::State : Object {
    struct Way {
        std::string property;
        double to, from;
    };

    State(DisplayObject* object, double seconds, Targets& targets, Options options)
        : object(object), duration(seconds), elapsed(-options.delay), options(std::move(options))
    {
        for (auto& [property, to] : targets) ways.push_back({std::move(property), to, NaN});
    }

    static std::vector<Ref<State>>& all()
    {
        static auto& list = *new std::vector<Ref<State>>;  // never destroyed: handles may outlive main()
        return list;
    }
    static void advanceAll(double seconds);
    void advance(double seconds);
    void move(double progress);
    void end() { endLife(); }

    Ref<DisplayObject> object;
    double duration, elapsed;
    std::vector<Way> ways;
    Options options;
    // Has to stay below options: members are initialised in this order, and the name is looked up
    // in the member.
    Easing easing = easingOf(options.easing);
    int born = Loop::instance().turns();
};

void Tween::State::advanceAll(double seconds)
{
    // A callback may start more, and stop any.
    for (size_t i = 0; i < all().size(); ++i)
        if (Ref<State> tween = all()[i]; !tween->lifeEnded()) tween->advance(seconds);
    // Stable, so the running tweens keep the order in which they were started.
    auto ended = std::stable_partition(all().begin(), all().end(), [](const auto& one) { return !one->lifeEnded(); });
    // What these hold may stop others as it goes: it goes when the list is whole again.
    std::vector<Ref<State>> gone(std::make_move_iterator(ended), std::make_move_iterator(all().end()));
    all().erase(ended, all().end());
}

void Tween::State::advance(double seconds)
{
    if (born == Loop::instance().turns()) return;  // this frame still shows where it begins
    if (object->destroyed()) return end();
    // A delay counts up from below zero, and the step that leaves it reads the start values.
    const bool starts = elapsed <= 0;
    elapsed += seconds;
    if (elapsed < 0) return;

    if (starts)
        for (Way& way : ways) way.from = object->property(way.property);
    // Negated so that a duration of NaN ends at once, as zero does.
    const bool last = !(elapsed < duration);
    guard("tween", [&] { move(last ? 1 : easing(elapsed / duration)); });
    guard("tween", options.update);
    // The update callback may have stopped this tween, and then the end callback must not run.
    if (!last || lifeEnded()) return;
    end();
    if (!object->destroyed()) guard("tween", options.end);
}

// At the end exactly the targets.
void Tween::State::move(double progress)
{
    for (const Way& way : ways)
        object->property(way.property, progress == 1 ? way.to : way.from + (way.to - way.from) * progress);
}

Tween Tween::run(DisplayObject* object, double seconds, Targets targets, Options options)
{
    Loop::instance().animate.add(State::advanceAll);
    if (!object) throw EmptyReference();
    auto state = make<State>(object, seconds, targets, std::move(options));
    State::all().push_back(state);
    Tween tween;
    tween.state_ = state;
    return tween;
}

void Tween::stopAll(const DisplayObject* object)
{
    for (const Ref<State>& tween : State::all())
        if (tween->object == object) tween->end();
}

void Tween::stop()
{
    if (State* state = state_.get()) state->end();
}

bool Tween::running() const { return bool(state_); }

}  // namespace engine
