#pragma once
#include <benchmark/benchmark.h>

#include "engine/system/Window.h"

// What the benchmarks share.

engine::Window& benchWindow();  // 757 x 1136 pixels, one for each point

// Work that did not happen takes no time, so it ends the program with an error.
void mustHold(bool done, const char* work);
void drawFrame();  // of the client, which must draw something
