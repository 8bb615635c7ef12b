#pragma once
#include "core/ui/controls/images.h"

// Shows a picture of the map folder as the "map" of a "map_background".
// The name is the server's: what is no plain file name shows nothing.
void showMap(SkinImage& background, const std::string& name);
