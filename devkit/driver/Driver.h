#pragma once
#include <functional>
#include <string>

#include "engine/base/Callback.h"

// Plays a script against the client through real touches and keys. One step a line; "#" begins a comment.
//
//     wait PATH            until that component is on screen and visible
//     gone PATH            until it is not
//     tap PATH [DX DY]     a touch in its middle, or so far from there;  hold PATH MS,  drag PATH DX DY
//     type PATH TEXT       into a text input, in place of what it holds
//     expect PATH TEXT     the text that the component shows
//     key CODE [ctrl] [shift]
//     sleep MS
//     shot FILE.png        the picture on screen
//     server COMMAND       to the client's own development server, as at its console
//     kill                 the client ends at once, as when the system needs its memory
//
// PATH is a component's full dotted layout path; LIST[3].NAME is NAME in the layout of that list's row 3, TABS[1] a tab.
// A step that cannot be done yet is tried again in every frame, for ten seconds of real time.
class Driver {
public:
    using Server = std::function<std::string(const std::string& command)>;  // answers what was wrong with it
    // What the script tells the server first, it tells at once: before the client asks for anything.
    explicit Driver(const std::string& script, Server server = {});
    ~Driver();

    std::function<bool(const std::string& file)> savePicture;
    engine::Callback<void()> onEnd;  // every step held, or one did not
    double patienceMs = 10000;

    bool over() const;
    const std::string& failure() const;  // the line, why, and what was on screen instead; empty when all held

private:
    struct Player;
    Server server_;
    engine::Ref<Player> player_;
};
