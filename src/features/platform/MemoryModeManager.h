#pragma once

// Costly presentation is switched off where the region's settings say so, and all of it on phones with little memory.
namespace MemoryModeManager {

void init();  // measures the memory, once

bool OPEN_PANEL_EFFECT();
bool CHCHERES();  // card art stays in memory after use
bool PLAYSTORY();
bool PLAYCUTIN();
bool isLowMemoryMode();

}  // namespace MemoryModeManager
