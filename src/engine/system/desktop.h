#pragma once
#include "engine/base/Callback.h"
#include "engine/io/Files.h"

// What a desktop has and a phone has not: its folder, its trash, its file dialogs. The last two are the desktop's own
// programs, which are started without a shell. Where there is none, nothing happens but a line in the log.
namespace engine::desktop {

std::optional<Path> folder();
bool moveToTrash(const Path& path);  // a file, or a folder with all below; never a root

// A dialog returns at once. It answers in a later frame, and not at all when it is cancelled.
enum class Pick { file = 1, files, folder };
struct Browse {
    std::string title;                // or the usual one
    std::optional<Path> defaultPath;  // where it starts
    std::string typeFilter;           // "*.png *.jpg"
};
void browseForOpen(Callback<void(const std::vector<Path>&)> onSelect, Pick pick = Pick::file, Browse how = {});
void browseForSave(Callback<void(const Path&)> onSelect, Browse how = {});
void browseAndSave(Bytes data, Browse how = {});

}  // namespace engine::desktop
