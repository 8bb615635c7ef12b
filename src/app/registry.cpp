#include "core/mvc/registry.h"

#include <map>

// This names every screen, so one without its DEFINE_SCREEN does not link.
IView* View::find(std::string_view getter)
{
    static const std::map<std::string_view, IView& (*)()> byGetter = {
#define SCREEN(getter, Class) {#getter, Any::getter},
#define CONTROLLER(getter, Class)
#include "core/mvc/getters.inc"
    };
    auto found = byGetter.find(getter);
    return found == byGetter.end() ? nullptr : &found->second();
}
