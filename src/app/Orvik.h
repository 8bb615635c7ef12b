#pragma once
#include "engine/system/Window.h"

// The client's entry: from the first frame to the login screen.
namespace Orvik {

void start(const engine::Window& window);

}  // namespace Orvik

// The game proper, once everything is loaded.
namespace OrvikMainGame {

void init();

}  // namespace OrvikMainGame
