#pragma once
#include "engine/display/Container.h"
#include "engine/text/TextField.h"

namespace engine {

// Frames a second, draw calls of a frame, megabytes of textures: a developer's corner of the screen.
class Statistics : public Container {
public:
    void init() override;

private:
    void frame();
    void show(double frames);

    Ref<TextField> text_;
    int frames_ = 0;
    double since_ = 0;
};

}  // namespace engine
