#pragma once
#include "core/names.h"
#include "engine/gpu/Texture.h"

namespace engine {
class DisplayObject;
}

// Every picture that the client shows, by name.

namespace Resource {

using engine::Texture;

inline constexpr uint32_t MISSING_GREY = 0x999999;

engine::Assets& assetManager();  // textures and the regions of atlases; they are shared and stay

// From the store, else from the pool, else a plain one of that size and colour: a missing picture shows
// as a grey block, and a name that exists nowhere makes a fill. The last two are new on every call.
Ref<Texture> getTexture(const std::string& source, double width = 100, double height = 100, uint32_t color = MISSING_GREY);
std::vector<Ref<Texture>> getTextures(std::string_view prefix);  // of the store, in the order of their names
void removeTexture(const std::string& name);                     // from the store; who still shows it shows nothing

// Pictures that no file holds. In a transparent one the colour's highest byte is its alpha.
engine::Picture getBitmapData(int width = 100, int height = 100, bool transparent = false, uint32_t color = 0x999999);
Ref<Texture> clone(engine::DisplayObject* target, double width, double height);  // as it looks now; null without a target

// The pool: files of compressed textures, opened when somebody asks for them. Card art lies here.
void addAtf(const std::string& name, Bytes file, bool isCompress = false);  // throws when a deflated one is damaged
void removeAtf(const std::string& name);
Ref<Texture> getAtfTexture(const std::string& name);  // null when there is none
bool existAtf(const std::string& name);               // in the store or in the pool

// A large picture that is loaded when it is first shown; from then on it stays in the store under its
// file's name. Answers at once, also as the result, when it is there. A failed load never answers.
Ref<Texture> getUriTexture(const std::string& uri, Callback<void(const Ref<Texture>&)> callback);

}  // namespace Resource
