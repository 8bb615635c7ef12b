#include "core/mvc/registry.h"

#include <map>

#include "core/log/Log.h"

namespace {

// What stands for every screen whose class is not there yet.
struct NotWritten : IView {
    void show() override { Log::info("This screen is not written yet."); }
    void close() override {}
};

}  // namespace

// A screen's own DEFINE_SCREEN wins over these. They go with the last stand-in: then a missing screen does not link.
#define SCREEN(getter, Class)                                                                                                    \
    [[gnu::weak]] IView& View::Any::getter() { return Core::createObject<NotWritten>(); }
#define CONTROLLER(getter, Class)
#include "core/mvc/getters.inc"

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
