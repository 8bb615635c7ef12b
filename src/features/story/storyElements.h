#pragma once
#include "core/names.h"
#include "engine/display/Tween.h"

// What stands on a story's stage: pictures, people, effects and bubbles.
namespace StoryElement {

Ref<engine::DisplayObject> build(const Xml& xml);  // of "image", "card", "eff" or "chatmsg"; else null

// Applies an action's "x=0:100,a=1,z=255", all but the end values of what can be tweened: those are the answer.
engine::Tween::Targets prepare(engine::DisplayObject& element, std::string_view prop);

}  // namespace StoryElement
