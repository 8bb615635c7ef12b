#pragma once
#include <string_view>

#include "core/mvc/Core.h"
#include "core/mvc/IView.h"

// All screens and controllers. The getters stand in getters.inc; each returns the one instance, made on
// first use. To call one, include the class's own header too.
//
//     View::company().show();
//     Controller::human().name();

class View {
public:
    static void show();            // the login screen, with everything else ended
    static void readyStartGame();  // a login is complete: the town opens, or what the player was doing goes on
    static void exitGame();        // the one way back from play to the login screen

    // By a getter's name, as the tutorial names screens; null when there is none of that name.
    static IView* find(std::string_view getter);

    // The layers on which everything stands; made by the first who asks.
    static class Screen& screen();

    // From the town to the battle, or back: closes all panels; the town brings its bars and its music.
    static void switchScene(IView& scene, bool isClearCurrentBg = false);

#define SCREEN(getter, Class) static class Class& getter();
#define CONTROLLER(getter, Class)
#include "core/mvc/getters.inc"

    // The same screens for those who do not know their classes: what find() looks through.
    struct Any {
#define SCREEN(getter, Class) static IView& getter();
#define CONTROLLER(getter, Class)
#include "core/mvc/getters.inc"
    };
};

class Controller {
public:
#define SCREEN(getter, Class)
#define CONTROLLER(getter, Class) static class Class& getter();
#include "core/mvc/getters.inc"
};

// The source of a screen or controller defines its getter:
//
//     DEFINE_SCREEN(company, CompanyView)
#define DEFINE_SCREEN(getter, Class)                                                                                             \
    Class& View::getter() { return Core::createObject<Class>(); }                                                                \
    IView& View::Any::getter() { return View::getter(); }
#define DEFINE_CONTROLLER(getter, Class)                                                                                         \
    Class& Controller::getter() { return Core::createObject<Class>(); }
