/*
 * Opens an SDL window with an OpenGL ES 3 context, feeds its events to the stage and paints the
 * stage into it. The constructor sets hints, opens the window, makes the renderer, sizes the
 * stage, calls fit() and then hooks readEvents() and draw() into the loop; later steps build on
 * earlier ones. Three measures meet here: the window system's units, pixels and stage points.
 * fit() works out how they relate, and stagePoint(), typeAt() and paint() depend on its results.
 * draw() paints only when Renderer::stale is set.
 */
#include "engine/system/Window.h"

#include <SDL.h>

#include <cmath>
#include <cstdlib>

#include "engine/base/Loop.h"
#include "engine/display/Stage.h"
#include "engine/gpu/Renderer.h"
#include "engine/gpu/gl.h"
#include "engine/system/device.h"

namespace engine {
namespace {

#if defined(__ANDROID__) || defined(__IPHONEOS__)
constexpr Uint32 shape = SDL_WINDOW_FULLSCREEN | SDL_WINDOW_BORDERLESS;
bool hasDisplay() { return true; }
#elif defined(__linux__)
constexpr Uint32 shape = SDL_WINDOW_RESIZABLE;
// SDL_VIDEODRIVER counts as well, so that a driver named there is not replaced by the off-screen
// fallback.
bool hasDisplay() { return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY") || std::getenv("SDL_VIDEODRIVER"); }
#else
constexpr Uint32 shape = SDL_WINDOW_RESIZABLE;
bool hasDisplay() { return true; }
#endif

// SDL's letter codes are those of small letters, the results those of capitals: c is 99 - 97 + 65
// = 67. 0 marks a key that read() does not pass on.
int keyCode(SDL_Keycode key)
{
    if (key >= SDLK_a && key <= SDLK_z) return key - SDLK_a + 65;
    if (key >= SDLK_0 && key <= SDLK_9) return key;
    switch (key) {
    case SDLK_BACKSPACE: return 8;
    case SDLK_TAB: return 9;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return 13;
    case SDLK_ESCAPE: return 27;
    case SDLK_END: return 35;
    case SDLK_HOME: return 36;
    case SDLK_LEFT: return 37;
    case SDLK_UP: return 38;
    case SDLK_RIGHT: return 39;
    case SDLK_DOWN: return 40;
    case SDLK_DELETE: return 46;
    default: return 0;
    }
}

}  // namespace

// One side keeps its design size and the other grows, so neither falls below 640 x 1136. 640 x 960
// is wider than the design, 0.67 against 0.56, and gives 757 x 1136; 1080 x 2400 is narrower and
// gives 640 x 1422.
Point designSize(Point device)
{
    if (device.x / device.y > 640.0 / 1136) return {std::floor(1136 * device.x / device.y), 1136};
    return {640, std::floor(640 * device.y / device.x)};
}

// A wish for 640 x 960 in a usable 1366 x 728 at 0, 0 is limited by the height: (728 - 80) / 960 =
// 0.675 gives 432 x 648 at x 467, y 40.
Rect windowPlace(Point wanted, Rect usable)
{
    constexpr double TITLE_BAR = 40, BORDER = 8;  // generous: the system tells them only of a window that it shows
    // The place is that of the title bar on some systems, and of what lies below it on others: so both ends have room for it.
    const double scale = std::min({1.0, (usable.width - 2 * BORDER) / wanted.x, (usable.height - 2 * TITLE_BAR) / wanted.y});
    // At least 1, as margins larger than the usable screen make the scale zero or negative.
    const double width = std::max(1.0, std::round(wanted.x * scale)), height = std::max(1.0, std::round(wanted.y * scale));
    const double x = usable.x + std::floor((usable.width - width) / 2), y = usable.y + std::floor((usable.height - height) / 2);
    return {x, y, width, height};
}

struct Window::State : Object {
    void open(const Options& options);
    ~State() override;

    void fit();
    void readEvents();
    void read(const SDL_Event& event);
    void typeAt(const Rect* place);
    void quit();
    void draw();
    void paint();
    Point stagePoint(int x, int y) const;

    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::unique_ptr<Renderer> renderer;
    Renderer::Surface surface;  // the stage's place in the window
    double unit = 1;            // pixels for each of the window system's own units
    int drawsEvery = 1;
    bool offscreen = false, anyShape = false, over = false;
};

void Window::State::open(const Options& options)
{
    // A throw here leaves the Window constructor, but state_ is complete by then, so ~State()
    // still frees a window whose context failed.
    const auto check = [](bool done) {
        if (!done) throw NoWindow(std::string("No window with OpenGL ES 3 can be opened: ") + SDL_GetError());
    };
    check(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
    offscreen = SDL_GetCurrentVideoDriver() == std::string_view("offscreen");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // SDL_WINDOWPOS_CENTERED is a special int that a double holds exactly, so it survives the cast
    // back below.
    Rect place{SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, double(options.width), double(options.height)};
    if (SDL_Rect usable; !offscreen && (shape & SDL_WINDOW_RESIZABLE) && SDL_GetDisplayUsableBounds(0, &usable) == 0)
        place =
            windowPlace({place.width, place.height}, {double(usable.x), double(usable.y), double(usable.w), double(usable.h)});
    window = SDL_CreateWindow(options.title.c_str(), int(place.x), int(place.y), int(place.width), int(place.height),
                              shape | SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI);
    check(window);
    context = SDL_GL_CreateContext(window);
    check(context);
}

Window::State::~State()
{
    // First, while the context that its GL objects belong to still exists.
    renderer = nullptr;
    if (!window) return;
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Window::Window(const Options& options) : state_(std::make_unique<State>())
{
    // Without this SDL may refuse to start where SDL_main() is not the entry point.
    SDL_SetMainReady();
    // open() starts the video system and creates the window, and SDL reads some of these hints
    // there, so they come first.
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait PortraitUpsideDown");
    SDL_SetHint(SDL_HINT_ANDROID_BLOCK_ON_PAUSE, "0");  // sockets and timers go on
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // The override priority beats an SDL_VIDEODRIVER from the environment.
    if (options.offscreen || !hasDisplay()) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    state_->open(options);
    state_->anyShape = options.anyShape;
    state_->drawsEvery = options.drawsEvery;
    SDL_StopTextInput();
    SDL_GL_SetSwapInterval(0);  // the loop keeps the time
    state_->renderer = std::make_unique<Renderer>();

    const Point design = designSize(deviceSize());
    Stage& stage = Stage::instance();
    stage.resize(design.x, design.y);
    stage.typingAt = {state_.get(), &State::typeAt};
    state_->fit();
    Loop::instance().input.add({state_.get(), &State::readEvents});
    Loop::instance().draw.add({state_.get(), &State::draw});
}

// Defined here, because unique_ptr needs the complete State to delete it.
Window::~Window() = default;

bool Window::offscreen() const { return state_->offscreen; }

Point Window::deviceSize() const
{
    if (!device::isMobile() && !state_->anyShape) return {640, 960};
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(state_->window, &width, &height);
    return {double(width), double(height)};
}

void Window::frame() { Loop::instance().step(1.0 / 30); }

void Window::run()
{
    while (!state_->over) Loop::instance().turn();
}

void Window::quit() { state_->quit(); }

void Window::read(const SDL_Event& event) { state_->read(event); }

// Drawn anew: what was handed to the screen cannot be read back everywhere.
Picture Window::picture()
{
    // Painted at once, whatever stale says. surface.unseen is false here, as draw() sets it just
    // around its own paint.
    state_->paint();
    Picture picture = state_->renderer->read(state_->surface);
    for (size_t i = 3; i < picture.rgba.size(); i += 4) picture.rgba[i] = 255;
    return picture;
}

bool Window::save(const std::string& pngFile) { return picture().save(pngFile); }

// The whole stage shows, in the middle of the window.
void Window::State::fit()
{
    int width = 0, height = 0, units = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    SDL_GetWindowSize(window, &units, nullptr);
    // A window 640 units wide with 1280 pixels has 2 pixels for each unit.
    unit = units > 0 ? double(width) / units : 1;
    const Stage& stage = Stage::instance();
    // The smaller ratio wins, so nothing is cut off. A 757 x 1136 stage in 1280 x 960 pixels
    // scales by 960 / 1136 to 640 x 960, with 320 pixels free on either side.
    double scale = std::min(width / stage.stageWidth(), height / stage.stageHeight());
    surface.width = std::max(1, int(std::round(stage.stageWidth() * scale)));
    surface.height = std::max(1, int(std::round(stage.stageHeight() * scale)));
    surface.x = (width - surface.width) / 2;
    surface.y = (height - surface.height) / 2;
    surface.points = stage.stageWidth();
    surface.pointsHigh = stage.stageHeight();
    // Taken from the rounded width, so that touches match what is drawn.
    renderer->windowScale = surface.width / surface.points;
    Renderer::stale = true;
}

void Window::State::quit()
{
    // over is set before the handlers run, so a quit() from one of them does nothing and they are
    // not run twice.
    if (!std::exchange(over, true)) Loop::instance().exiting.guarded("exit");
}

void Window::State::draw()
{
    // The turn is tested first, so a change on a skipped turn stays stale until the next due one.
    // The flag is cleared before painting, so what changes meanwhile is drawn later. drawsEvery
    // must not be 0.
    if (Loop::instance().turns() % drawsEvery != 0 || !std::exchange(Renderer::stale, false)) return;
    surface.unseen = offscreen;  // until somebody takes a picture
    paint();
    surface.unseen = false;
    SDL_GL_SwapWindow(window);
    renderer->endFrame();
}

void Window::State::paint()
{
    renderer->drawCalls = 0;
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    Renderer::Surface whole;
    whole.width = width;
    whole.height = height;
    whole.unseen = surface.unseen;
    // Blackens the bars beside the stage; not needed when it fills the window.
    if (surface.width < width || surface.height < height) renderer->on(whole, {}, [&](Painter&) { renderer->clear(0, 1); });
    renderer->on(surface, {}, [&](Painter& painter) {
        renderer->clear(Stage::instance().colour, 1);
        painter.draw(Stage::instance());
    });
}

// Input

Point Window::State::stagePoint(int x, int y) const
{
    // Units to pixels, less the stage's corner, to points. With unit 2, surface.x 100 and
    // windowScale 1.5, x 200 gives (400 - 100) / 1.5 = 200. Places on the bars come out below 0 or
    // past the stage's size.
    return {(x * unit - surface.x) / renderer->windowScale, (y * unit - surface.y) / renderer->windowScale};
}

void Window::State::readEvents()
{
    for (SDL_Event event; SDL_PollEvent(&event);) read(event);
}

void Window::State::read(const SDL_Event& event)
{
    Stage& stage = Stage::instance();
    Loop& loop = Loop::instance();
    switch (event.type) {
    case SDL_QUIT: quit(); break;
    case SDL_WINDOWEVENT:
        switch (event.window.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN: loop.activate(false); break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN: loop.activate(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST: stage.cancelTouch(); break;  // its end may go to another window
        case SDL_WINDOWEVENT_SIZE_CHANGED: fit(); break;
        case SDL_WINDOWEVENT_EXPOSED: Renderer::stale = true; break;
        }
        break;
    case SDL_APP_WILLENTERBACKGROUND: loop.activate(false); break;
    case SDL_APP_DIDENTERFOREGROUND: loop.activate(true); break;

    // The first finger counts as the mouse.
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            stage.touch(event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::began : TouchPhase::ended,
                        stagePoint(event.button.x, event.button.y));
        break;
    case SDL_MOUSEMOTION: stage.touch(TouchPhase::moved, stagePoint(event.motion.x, event.motion.y)); break;
    case SDL_MOUSEWHEEL: {
        int x = 0, y = 0;
        SDL_GetMouseState(&x, &y);
        // SDL counts turns away from the user as positive; here they become negative.
        stage.onWheel.guarded("wheel", stagePoint(x, y), -event.wheel.preciseY);
        break;
    }

    case SDL_KEYDOWN:
        // Held keys repeat, since SDL sends further SDL_KEYDOWN events for them. Typed characters
        // come separately, as SDL_TEXTINPUT.
        if (int code = keyCode(event.key.keysym.sym))
            stage.onKey.guarded("key", {code, (event.key.keysym.mod & KMOD_CTRL) != 0, (event.key.keysym.mod & KMOD_SHIFT) != 0});
        break;
    case SDL_TEXTINPUT: stage.onText.guarded("text", event.text.text); break;
    case SDL_TEXTEDITING: stage.onCompose.guarded("text", event.edit.text); break;
    }
}

void Window::State::typeAt(const Rect* place)
{
    if (!place) return SDL_StopTextInput();
    // The reverse of stagePoint(): with the numbers there, 200 points are 150 units, and the
    // corner adds 50, which gives 200 again.
    auto units = [&](double points) { return int(points * renderer->windowScale / unit); };
    SDL_Rect rect{units(place->x) + int(surface.x / unit), units(place->y) + int(surface.y / unit), units(place->width),
                  units(place->height)};
    // Set before input starts, so that an input method can know the field's place from the
    // beginning.
    SDL_SetTextInputRect(&rect);
    SDL_StartTextInput();
}

}  // namespace engine
