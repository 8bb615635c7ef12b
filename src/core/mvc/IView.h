#pragma once
#include "core/names.h"
#include "engine/display/DisplayObject.h"

// A screen: it owns its panel or scene, and lives as long as the program.
class IView : public engine::Object {
public:
    virtual void show() = 0;  // opens the screen and subscribes what it listens to; some close when they are open
    virtual void reposition() {}
    virtual void close() = 0;  // hides it and unsubscribes
    virtual void destroy() {}
    virtual void clear() {}  // on every way back to login, once it is closed: forgets what it holds of the player
    virtual engine::DisplayObject* content() { return nullptr; }  // the panel or scene, if there is one
};
