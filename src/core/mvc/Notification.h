#pragma once
#include "core/names.h"

// What the hub delivers. All observers of one delivery get the same record.
struct Notification {
    uint32_t name = 0;  // of NotificationConst
    Value body, type;
    Value args;  // the list of extra arguments; most senders use only this one
};
