#include "bench.h"

#include <malloc.h>

#include <cstdio>
#include <cstdlib>

#include "engine/gpu/Renderer.h"

engine::Window& benchWindow()
{
    // The driver that draws nothing allocates what it is handed. Without this, page faults would be most of the floor.
    [[maybe_unused]] static int memoryIsKept = mallopt(M_TRIM_THRESHOLD, 1 << 30) + mallopt(M_MMAP_THRESHOLD, 1 << 30);
    static engine::Window& window = *new engine::Window({"bench", 757, 1136, true});
    return window;
}

void mustHold(bool done, const char* work)
{
    if (done) return;
    std::fprintf(stderr, "This did not happen: %s\n", work);
    std::_Exit(2);
}

void drawFrame()
{
    int& drawCalls = engine::Renderer::current()->drawCalls;
    drawCalls = 0;
    benchWindow().frame();
    mustHold(drawCalls > 0, "a frame is drawn");
}
