#pragma once
#include <string>
#include <vector>

#include "devkit/packer/picture.h"

// Many pictures on one. Around each its edge repeats, so that a neighbour never shines in.
struct Atlas {
    struct Region {
        std::string name;
        Picture picture;
        int x = 0, y = 0;
    };

    explicit Atlas(std::vector<Region> regions);  // throws when they don't fit into 2048 x 2048
    std::string xml() const;                      // for the registry of textures
    std::string lines() const;                    // for skeletons

    std::vector<Region> regions;
    Picture picture;
};
