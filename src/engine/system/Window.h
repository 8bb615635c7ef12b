#pragma once
#include <memory>
#include <stdexcept>
#include <string>

#include "engine/gpu/Texture.h"

union SDL_Event;

namespace engine {

// It says why none can be opened, in a sentence for the user.
struct NoWindow : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The system's window with its GL context, or an off-screen one where there is no display. It feeds
// touches, keys and text input to the stage and runs the loop.
class Window {
public:
    struct Options {
        std::string title;
        int width = 640, height = 960;  // pixels
        bool offscreen = false;         // also where there is no display
        bool anyShape = false;          // the stage takes the window's shape on a desktop too
        int drawsEvery = 1;             // of so many frames one is drawn
    };
    explicit Window(const Options& options);  // throws NoWindow
    Window(const Window&) = delete;
    ~Window();

    bool offscreen() const;
    void run();    // Loop::turn() again and again, until quit()
    void frame();  // one frame at once: input to drawing
    void quit();
    void read(const SDL_Event& event);  // as those that the system sends
    Point deviceSize() const;  // pixels of the screen; a desktop counts as 640 x 960, whatever the size of its window
    Picture picture();         // what was last drawn
    bool save(const std::string& pngFile);

private:
    struct State;
    std::unique_ptr<State> state_;
};

// The design screen: 640 x 1136 points, widened or lengthened to the device's shape.
Point designSize(Point device);

// In the middle of the usable screen, made smaller in its own shape until it fits there with its title bar.
Rect windowPlace(Point wanted, Rect usable);

}  // namespace engine
