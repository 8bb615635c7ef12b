/*
 * Checks how the window picks its sizes and turns SDL events into touches, keys and text on the
 * stage. Events are pushed into SDL's queue and read when a frame runs, and listeners write what
 * they hear into one string, so its order is checked as well. Window, stage and loop are shared,
 * so each test that changes them puts them back.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "TestWindow.h"
#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/base/numbers.h"
#include "engine/display/shapes.h"
#include "engine/text/TextField.h"

using namespace engine;

TEST(Window, TheDesignScreenFollowsTheDevice)
{
    // The design is at least 640 by 1136 and keeps the shape of the device. For 640 x 960 the
    // height decides: 1136 * 640 / 960 = 757.3, cut to 757. For 1080 x 1920 the width does: 640 *
    // 1920 / 1080 = 1137.
    struct {
        Point device, design;
    } rows[] = {{{640, 960}, {757, 1136}}, {{1080, 1920}, {640, 1137}}, {{1536, 2048}, {852, 1136}}, {{640, 1136}, {640, 1136}}};
    for (auto& row : rows) EXPECT_EQ(designSize(row.device), row.design) << row.device.x;
    EXPECT_EQ(testWindow().deviceSize(), (Point{640, 960}));  // on a desktop, whatever its window
}

TEST(Window, FitsTheUsableScreen)
{
    EXPECT_EQ(windowPlace({640, 960}, {0, 0, 1920, 1080}), (Rect{640, 60, 640, 960}));
    // The height shrinks to 744 - 80 = 664 and the width with it, 640 * 664 / 960 = 443. Centred
    // below the bar, y is 24 + 40 = 64.
    EXPECT_EQ(windowPlace({640, 960}, {0, 24, 1366, 744}), (Rect{461, 64, 443, 664}));  // below a menu bar
}

TEST(Window, HearsMouseKeysAndText)
{
    testWindow();
    Stage& stage = Stage::instance();
    std::string heard;
    auto quad = make<Quad>(100, 100, 0);
    stage.add(quad);
    // The phase picks the sign: + began, ~ moved, - ended, x cancelled.
    quad->onTouch().add([&](TouchEvent& event) { heard += "+~-x"[int(event.phase)] + toText(event.stage.x) + " "; });
    Callback<void(const KeyEvent&)> key = [&](const KeyEvent& event) {
        heard += "key" + std::to_string(event.code) + (event.ctrl ? "c" : "") + (event.shift ? "s " : " ");
    };
    Callback<void(const std::string&)> text = [&](const std::string& typed) { heard += typed + " "; };
    stage.onKey.add(key);
    stage.onText.add(text);

    auto push = [](Uint32 type, auto fill) {
        SDL_Event event{};
        event.type = type;
        fill(event);
        SDL_PushEvent(&event);
    };
    auto button = [&](Uint32 type, int x, int which) {
        push(type, [&](SDL_Event& event) { event.button.button = Uint8(which), event.button.x = x; });
    };
    auto window = [&](int what) { push(SDL_WINDOWEVENT, [&](SDL_Event& event) { event.window.event = Uint8(what); }); };
    // The right button is not heard at all.
    button(SDL_MOUSEBUTTONDOWN, 10, SDL_BUTTON_RIGHT);
    button(SDL_MOUSEBUTTONDOWN, 20, SDL_BUTTON_LEFT);
    // This is outside the quad, which is 100 wide, but a touch stays with the object it began on.
    push(SDL_MOUSEMOTION, [](SDL_Event& event) { event.motion.x = 200; });
    button(SDL_MOUSEBUTTONUP, 30, SDL_BUTTON_LEFT);
    push(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym = {SDL_SCANCODE_1, SDLK_1, KMOD_LCTRL, 0}; });
    push(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym = {SDL_SCANCODE_UP, SDLK_UP, KMOD_RSHIFT, 0}; });
    button(SDL_MOUSEBUTTONDOWN, 40, SDL_BUTTON_LEFT);
    window(SDL_WINDOWEVENT_FOCUS_LOST);
    // Losing the focus has already cancelled this touch, so its release is not heard.
    button(SDL_MOUSEBUTTONUP, 50, SDL_BUTTON_LEFT);
    button(SDL_MOUSEBUTTONDOWN, 60, SDL_BUTTON_LEFT);
    window(SDL_WINDOWEVENT_MINIMIZED);
    runFrames(1);
    SDL_Event typed{};
    typed.type = SDL_TEXTINPUT;
    std::strcpy(typed.text.text, "中");
    testWindow().read(typed);  // SDL 2 as a layer over SDL 3 crashes on a text in its queue
    EXPECT_EQ(heard, "+20 ~200 -30 key49c key38s +40 x40 +60 x60 中 ");
    EXPECT_FALSE(Loop::instance().active());
    window(SDL_WINDOWEVENT_RESTORED);
    runFrames(1);
    EXPECT_TRUE(Loop::instance().active());

    // The stage outlives this test, and both callbacks write to its local variables.
    stage.onKey.remove(key);
    stage.onText.remove(text);
    quad->destroy();
}

TEST(Window, CountsFramesWhenAsked)
{
    testWindow();
    Clock::Manual clock;
    Stage& stage = Stage::instance();
    stage.showStatistics(true);
    // Asking twice must not leave a second display behind when it is switched off once.
    stage.showStatistics(true);
    auto shown = dynamic_cast<TextField*>(static_cast<Container*>(stage.overlay().child(size_t(0)))->child(size_t(1)));
    // Thirty frames of a thirtieth of a second make up the one second that the count needs.
    for (int i = 0; i < 30; ++i) {
        clock.advance(1000.0 / 30);
        runFrames(1);
    }
    EXPECT_EQ(shown->text().substr(0, 15), "fps 30\ncalls 1\n");
    stage.showStatistics(false);
    EXPECT_EQ(stage.overlay().childCount(), 0u);
}
