#pragma once
#include "core/load/FileList.h"

namespace FontManager {

// Loads the bitmap fonts of the language folder; texts then use them by name. The callback comes once,
// also when fonts are missing or damaged: those are left out.
void loadFont(Callback<void()> callback, FileList::Progress progress = {});

}  // namespace FontManager
