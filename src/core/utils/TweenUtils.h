#pragma once
#include "core/names.h"
#include "engine/display/Tween.h"

// Tweens that data describe: the tutorial's "alpha=0=1,dur=0.5", or a map {{"x", 100}, {"scale", 1}}.
// Names that move nothing are carried along to the callbacks.
namespace TweenUtils {

using Report = Callback<void(const Value& variables)>;

// "dur" and "ease" in the description hold over the arguments; "scale" moves both axes.
engine::Tween to(engine::DisplayObject* target, double time, const Value& variables, Report tweenComplete = {},
                 std::string transition = "linear", const Value& completeArgs = {}, Report tweenUpdate = {});

// The map of a description text: name=end, or name=start=end, which sets the start at once; ":" is as good as "=".
Value decodeVariables(engine::DisplayObject* target, const Value& value);

}  // namespace TweenUtils
