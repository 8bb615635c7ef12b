#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/net/MessageType.h"
#include "engine/base/Callback.h"

// Plays a script against the client through real touches and keys. One step a line; "#" begins a comment.
//
// Looking (lookSteps.cpp)
//     wait PATH            until that is on screen and visible
//     gone PATH            until it is not; refuses a path that no layout has and that was never on screen
//     expect PATH TEXT     the text that it shows; "*" stands for any part of it
//     absent TEXT          at once: nothing that is visible holds it
//     keep PATH            remembers all that is visible within it
//     same PATH            it looks like what was kept; running countdowns aside
//     sleep MS
//     shot FILE.png        once transitions have ended: the picture, and the checks of inspection.h
//     shots FILE.png N MS  N pictures, MS apart, as FILE-01.png and so on: at once, and unchecked
// Touching (touchSteps.cpp); all but `touch` wait for transitions to end, and fail when something else takes the touch
//     tap PATH [DX DY]     in its middle, or so far from there; beside it, on whatever lies there
//     touch PATH [DX DY]   a tap at once, whoever takes it: on what is disabled, covered or still moving
//     doubletap PATH [MS [DX DY]]  the second tap comes so much later, whatever lies there then
//     hold PATH MS,  drag PATH DX DY
//     press PATH           the finger stays down until:  release
//     follow PATH          a tap where the tutorial's arrow points, once that is PATH;  read: taps a story to its end
//     fight                plays a battle to its result: taps each ultimate that lights up, and the way to the next wave
//     type PATH TEXT       into a text input, in place of what it holds;  write TEXT: at the caret, as a player does
//     key CODE [ctrl] [shift]
//     tilt X Y Z           a reading of the accelerometer, in g
// The game (gameSteps.cpp)
//     login [ACCOUNT]      from the start into the town
//     open GETTER          shows that screen of core/mvc/getters.inc
//     server COMMAND       to the client's own development server, as at its console
//     lose MESSAGE PATH    taps that; the server has heard MESSAGE, but its answers are lost with the connection
//     sent MESSAGE         that server has heard it (CG_...), once more than earlier `sent` steps have counted
//     unsent MESSAGE       it has not
//     allow TEXT           from here on mistakes whose sentence holds TEXT pass; "*": all
//     hang MS [N]          the device stops for so long within this frame; with N, from here on in one of N frames, by chance
//     round                what follows is played as often as --rounds says
//     kill                 the client ends at once, as when the system needs its memory
// A simulated phone (phoneSteps.cpp)
//     config SETTING TEXT  its "Config.xml" says so; before the start
//     sdk CODE [LEVEL]     the publisher's SDK reports this
//     called CALL          the SDK or the analytics service was called: the function, then its arguments, with "*" as above
//     uncalled CALL        it was not, but for what `called` steps have counted
// Chance (monkey.cpp)
//     monkey N             N gestures out of the seed, with a server that makes trouble; then back to the town
//     missed               prints the panels that no monkey has seen, and the requests that the server has not heard
//
// PATH is a component's full dotted layout path, or the name() of what code has made, or several of these, each
// somewhere within the one before: buyOK_base.btn0. LIST[3].NAME is NAME in that list's row 3, which is scrolled
// into view; TABS[1] is a tab. Where a step touches, "X,Y" is a point of the stage, touched at once.
//
// A step that cannot be done yet is tried again in every frame, for 10 seconds of real time or 30 of the game's.
// Every mistake (engine/base/mistakes.h) fails the script at the line that is being played.
class Driver {
public:
    struct Setting {
        std::function<std::string(const std::string& command)> tellServer;  // answers what was wrong with it
        std::function<int(MessageType message)> timesHeard;                 // by that server
        std::function<bool(const std::string& file)> savePicture;           // none: pictures are only checked
        uint64_t seed = 1;
        int rounds = 1;
    };
    // The `server`, `config` and `allow` steps with which a script begins are done at once, before the client starts.
    Driver(const std::string& script, Setting setting);
    ~Driver();

    engine::Callback<void()> onEnd;  // every step held, or one did not

    bool over() const;
    const std::string& failure() const;  // the line, why, and what was on screen instead; empty when all held

    // In sentences: the slowest frames (clientTime.h) but for those of the loading screen and of a battle's curtain,
    // and the resident memory after each round.
    std::vector<std::string> costs() const;

private:
    struct Player;
    engine::Ref<Player> player_;
};
