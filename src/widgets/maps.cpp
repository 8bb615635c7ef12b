/*
 * Sizes a map background to the scaled stage and loads the picture that a name stands for.
 */
#include "widgets/maps.h"

#include "core/res/URLConst.h"
#include "core/sys/Global.h"

void showMap(SkinImage& background, const std::string& name)
{
    if (name != background.bg()) background.bg("");  // not the last district while this one loads
    background.width(Global::STAGE_MAP_WIDTH * Global::MAP_BG_SCALE_X);
    background.height(Global::FULL_HEIGHT * Global::MAP_BG_SCALE_Y);
    // The size is set by now, so a refused name still leaves the background laid out.
    if (name.empty() || name.find_first_of("/\\:") != std::string::npos) return;
    background.loadbg(URLConst::getMapPath(name), Global::STAGE_MAP_WIDTH, Global::FULL_HEIGHT);
}
