#include "core/mvc/registry.h"
#include "core/ui/Screen.h"

Screen& View::screen()
{
    static Ref<Screen>& screen = *new Ref<Screen>(make<Screen>());
    return *screen;
}
