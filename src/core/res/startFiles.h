#pragma once
#include "core/load/FileItem.h"

// What the client keeps, for its whole run, of the files that it loads at its start.
namespace Resource {

void keep(const FileItem& file);  // settings, texts, layouts, ...: each is known by its name

// A folder of textures. A description of an atlas belongs to the picture of the same name.
void keepTextures(const std::vector<Ref<FileItem>>& files);

}  // namespace Resource
