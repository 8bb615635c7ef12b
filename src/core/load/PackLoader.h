#pragma once
#include <functional>
#include <map>

#include "core/load/FileItem.h"

// Opens each pack once, for all who ask while it is on its way. They are answered in the order in which
// they asked; a pack that fails to load, or is refused, answers as well, with nothing opened.
class PackLoader {
public:
    explicit PackLoader(std::function<void(FileItem&)> open) : open_(std::move(open)) {}

    void load(const std::string& url, Callback<void()> ready);

private:
    void finish(const std::string& url, FileItem* file);
    std::function<void(FileItem&)> open_;
    std::map<std::string, std::vector<Callback<void()>>> waiting_;
};
