#pragma once
#include <functional>

#include "core/names.h"
#include "engine/display/Container.h"

// Plays short keyframe animations that data describe: pictures and cards that move over the screen, as a
// skill's cut-in does. docs/formats.md has the form.
namespace TimerLineManager {

// One clip for each of the description's; they join the parent when all their pictures are there, and go
// when they have played. A card in it shows `card` when that is given. Mirrored, it comes from the other side.
// The answer names the clips for removeMC(). The way back to login removes all.
std::vector<int> addMCXml(const Xml& description, engine::Container* parent, const std::string& card = "", bool isMirror = false);
bool removeMC(int clip);
void start();
void pause();

// Makes the card of a layer, and calls back when its art is there. Unset, such a layer stays empty.
inline std::function<Ref<engine::DisplayObject>(const std::string& res, Callback<void()> loaded)> makeCard;

}  // namespace TimerLineManager
