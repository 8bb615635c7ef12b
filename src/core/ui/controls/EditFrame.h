#pragma once
#include "core/ui/controls/Component.h"

// In edit mode, containers and texts show where they stand: a grey outline with a faint sheet inside.
namespace EditFrame {

// Makes the frame when it is first wanted, keeps it as large as its component, and hides it without a border.
void refresh(Component& component, Ref<engine::DisplayObject>& frame, int border);

}  // namespace EditFrame
