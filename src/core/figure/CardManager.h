#pragma once
#include "core/names.h"
#include "engine/gpu/Texture.h"

// The layers of which cards are made: one pack for each person and size. Their textures go to the pool of
// core/res/textures.h.
namespace CardManager {

// Answers at once when the art is there, else when it has come, or cannot be had.
void loadCard(const std::string& res, bool isBig, Callback<void()> ready);
void loadCard(const std::vector<std::string>& cardList, const std::string& res, bool isBig,
              Callback<void()> ready);  // from these files
void loadCards(const std::vector<std::string>& cards, bool isBig, Callback<void()> ready);
bool existCard(const std::string& res, bool isBig);
Ref<engine::Texture> nameImage(const std::string& res, bool isBig);  // of a file with "name_" in its name, or null
void removeCard(const std::string& res, bool isBig);                 // forgets it, unless art is kept

inline bool (*keepsArt)() = nullptr;  // whether art stays when a card has gone; unset: it does
inline bool isArtKept() { return !keepsArt || keepsArt(); }

}  // namespace CardManager
