#pragma once
#include "engine/display/Container.h"
#include "engine/system/device.h"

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
