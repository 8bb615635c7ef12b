#pragma once
#include <vector>

#include "core/names.h"
#include "engine/display/Container.h"

// Moves objects towards points by so many points a frame, on both axes alike. Each object has one aim,
// which may change in every frame; objects are told apart by their names.
class MoveTween : public engine::Object {
public:
    void start();
    void pause();
    void clear();
    void add(engine::DisplayObject* target, double toX, double toY, double speed,
             double addSpeed = 0);  // faster by addSpeed each frame

private:
    struct Mover {
        Ref<engine::DisplayObject> target;
        Point to;
        double speed, addSpeed;
    };
    void frame(int32_t now);
    std::vector<Mover> movers_;
};
