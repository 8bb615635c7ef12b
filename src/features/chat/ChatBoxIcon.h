#pragma once
#include "core/ui/controls/Group.h"

// The button over the town that opens the chat box. It cannot be dragged yet, and knows of no unread lines.
class ChatBoxIcon : public Group {
public:
    void init() override;
};
