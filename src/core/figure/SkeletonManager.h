#pragma once
#include <string>
#include <string_view>

#include "core/names.h"
#include "engine/display/Container.h"
#include "engine/display/Skeleton.h"

class SkeletonSprite;

// The skeletons of people and effects, each loaded once. An animation is named by its skeleton and its
// own name: "UI_Effect2|UI_click".
namespace SkeletonManager {

// A new figure, at once when its skeleton is there, else when it has come; null when it cannot be had.
void getArmature(std::string_view animation, Callback<void(const Ref<engine::Skeleton>&)> callback);

void loadRes(const std::vector<std::string>& animations, Callback<void()> ready);  // ahead of a battle or a story
void loadInterface(Callback<void()> ready);                                        // the two that stay for the whole run

// Puts an effect on top of a container. One that neither loops nor stays removes itself when it has played.
Ref<SkeletonSprite> showEffect(const std::string& animation, engine::Container* parent, double x, double y, bool loop = true,
                               bool autoClear = true);

bool check(std::string_view skeleton);           // it is there
void removeArmature(std::string_view skeleton);  // what is on the screen keeps it until it goes
void removeAll();                                // all but the two of the interface
inline bool keepsAll = false;                    // for a fuzzer, which would spend its time loading them again

}  // namespace SkeletonManager
