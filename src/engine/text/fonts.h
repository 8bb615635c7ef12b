#pragma once
#include <string>

#include "engine/gpu/Texture.h"

// The packaged font answers for every name that is no bitmap font, and for every character that a
// bitmap font lacks.

namespace engine::fonts {

std::string packagedFile(bool bold);  // that of the content, else the system's; without either it throws a sentence
// <font><info size=""/><common lineHeight="" base=""/><chars><char id x y width height xoffset yoffset xadvance/>
bool addBitmap(const std::string& name, const Ref<Texture>& texture,
               std::string_view xml);  // false, with a log line, when damaged
void removeBitmap(const std::string& name);
bool hasBitmap(const std::string& name);

}  // namespace engine::fonts
