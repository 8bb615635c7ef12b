#pragma once
#include <vector>

#include "core/names.h"
#include "engine/Container.h"
#include "engine/device.h"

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

// Hears the device being tilted and tells which way it went last.
class AccelerometerMove : public engine::Container {
public:
    enum Direction { NONE = -1, LEFT = 1, RIGHT, UP, DOWN };

    virtual void removeEvent();

protected:
    void initAcc();
    void updateDic(double x, double y, double z);
    virtual void updateAccDir(int horizontal, int vertical, int depth, double distanceX, double distanceY, double distanceZ) = 0;

private:
    void tilted(const engine::device::Tilt& tilt);
    double x_ = 0, y_ = 0;
    Direction horizontal_ = NONE, vertical_ = NONE;
};
