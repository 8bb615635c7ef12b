#pragma once
#include "core/names.h"

// What observers get. All observers of one notification share the record.
struct Notification {
    uint32_t name = 0;  // of NotificationConst
    Value body, type;   // from the few senders that call sendNotification()
    Value args;         // a list: the arguments of notify()
};
