#pragma once
#include "engine/display/Stage.h"
#include "engine/system/Window.h"

// One off-screen window for each test program. A stage point is a pixel of its pictures.

inline engine::Window& testWindow()
{
    static engine::Window& window = *new engine::Window({"test", 757, 1136, true});
    return window;
}

inline void runFrames(int count)
{
    while (count-- > 0) testWindow().frame();
}

// What shows there, as 0xRRGGBB, after the layout of what changed.
inline uint32_t pixelAt(int x, int y)
{
    runFrames(1);
    engine::Picture picture = testWindow().picture();
    const uint8_t* at = &picture.rgba.at((size_t(y) * picture.width + x) * 4);
    return at[0] << 16 | at[1] << 8 | at[2];
}
