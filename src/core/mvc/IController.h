#pragma once
#include "core/names.h"

// A feature's controller: the client's copy of one area of the server's state. init() runs once, when
// it is made; destory() on every way back to the login screen, sometimes twice. It forgets what the next
// player must not meet; what every login tells anew may stay.
class IController : public engine::Object {
public:
    void init() override {}
    virtual void destory() {}
    virtual void mayHaveRefused() {}  // the server has told the player something: perhaps its answer to a request
};
