/*
 * Turns a description into engine tweens: decodeVariables() makes a map of a text and sets start
 * values on the target, then to() picks the moving properties out of the map and hands the whole
 * map to the callbacks.
 */
#include "core/utils/TweenUtils.h"

#include "core/utils/StringUtils.h"

Value TweenUtils::decodeVariables(engine::DisplayObject* target, const Value& value)
{
    if (!target) throw engine::EmptyReference();
    if (value.kind() != Value::Kind::text) return value;
    Value variables = Value::map();
    for (const std::string& entry : StringUtils::split(StringUtils::repace(value.text(), ":", "="), ',')) {
        auto parts = StringUtils::split(entry, '=');
        const std::string& name = parts[0];
        if (parts.size() < 2 || parts.size() > 3) continue;
        // A pivot is set at once and does not reach the map, so it is not animated.
        if (name == "pivotX" || name == "pivotY") {
            target->property(name, toNumber(parts[1]));
        } else if (name == "dur" || name == "ease") {
            variables.set(name, parts[1]);
        } else {
            // "alpha=0=1" sets alpha to 0 now and leaves "1" in the map as the end.
            if (parts.size() == 3) target->property(name, toNumber(parts[1]));
            variables.set(name, parts.back());
        }
    }
    return variables;
}

engine::Tween TweenUtils::to(engine::DisplayObject* target, double time, const Value& description, Report tweenComplete,
                             std::string transition, const Value& completeArgs, Report tweenUpdate)
{
    Value variables = decodeVariables(target, description);
    if (variables["dur"].flag()) time = variables["dur"].number();
    if (!variables["ease"].text().empty()) transition = variables["ease"].text();

    engine::Tween::Targets targets;
    if (Value scale = variables["scale"]; !scale.isNone()) {
        targets = {{"scaleX", scale.number()}, {"scaleY", scale.number()}};
        // Erased so that the loop below does not add the axes a second time; the callbacks do not
        // see them either.
        for (const char* name : {"scale", "scaleX", "scaleY"}) variables.erase(name);
    }
    for (const char* name : {"x", "y", "width", "height", "alpha", "scaleX", "scaleY", "rotation"}) {
        if (Value end = variables[name]; !end.isNone()) targets.push_back({name, end.number()});
    }
    // Set before the callbacks copy the map, so both find it under "params".
    if (!completeArgs.isNone()) variables.set("params", completeArgs);

    engine::Tween::Options options{.easing = std::move(transition)};
    if (tweenUpdate) options.update = [=] { tweenUpdate(variables); };
    if (tweenComplete) options.end = [=] { tweenComplete(variables); };
    return engine::Tween::run(target, time, std::move(targets), std::move(options));
}
