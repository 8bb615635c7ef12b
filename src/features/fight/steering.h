#pragma once
#include <vector>

#include "engine/base/geometry.h"

// Moving by forces. In each tick call any number of behaviours, each of which adds to the steering
// force, then update() once, which turns the force into velocity and moves by it.
//
//     SteeredVehicle shot{.position = bow, .maxSpeed = 30};
//     shot.followPath(path);
//     shot.update();

struct Vector2D : engine::Point {
    Vector2D() = default;
    Vector2D(double x, double y) : Point{x, y} {}
    Vector2D(engine::Point point) : Point(point) {}

    double lengthSQ() const { return x * x + y * y; }
    double length() const;
    double angle() const;
    bool isZero() const { return x == 0 && y == 0; }
    bool isNormalized() const { return length() == 1; }

    // These change the vector and return it. The zero vector points along +x.
    Vector2D& length(double value);
    Vector2D& angle(double radians);
    Vector2D& normalize() { return length(1); }
    Vector2D& truncate(double max);
    Vector2D& reverse() { return *this = {-x, -y}; }

    double dotProd(Vector2D other) const { return x * other.x + y * other.y; }
    double crossProd(Vector2D other) const { return x * other.y - y * other.x; }
    Vector2D perp() const { return {-y, x}; }
    int sign(Vector2D other) const { return perp().dotProd(other) < 0 ? -1 : 1; }
    double distSQ(Vector2D other) const { return (other - *this).lengthSQ(); }
    double dist(Vector2D other) const { return (other - *this).length(); }
    static double angleBetween(Vector2D first, Vector2D second);

    friend Vector2D operator+(Vector2D a, Vector2D b) { return {a.x + b.x, a.y + b.y}; }
    friend Vector2D operator-(Vector2D a, Vector2D b) { return {a.x - b.x, a.y - b.y}; }
    friend Vector2D operator*(Vector2D a, double b) { return {a.x * b, a.y * b}; }
    friend Vector2D operator/(Vector2D a, double b) { return {a.x / b, a.y / b}; }
};

struct SteeredVehicle {
    Vector2D position;
    Vector2D velocity;  // points in each update
    double maxSpeed = 20;
    double mass = 1;  // counts as 0.001 at least
    double maxForce = 1;
    double arriveThreshold = 0;  // arrive() slows down inside it
    double wanderDistance = 10, wanderRadius = 5, wanderRange = 1;
    int pathIndex = 0;          // the waypoint being sought
    double pathThreshold = 20;  // a waypoint this close counts as reached
    double inSightDist = 200, tooCloseDist = 60;

    void seek(Vector2D target);
    void flee(Vector2D target);
    void arrive(Vector2D target);
    void pursue(const SteeredVehicle& target);
    void evade(const SteeredVehicle& target);
    void wander(double random);  // a random number from 0 to 1
    void followPath(const std::vector<Vector2D>& path, bool loop = false);
    void flock(const std::vector<const SteeredVehicle*>& vehicles);

    void update();
    void reset();  // at rest at (0, 0); the settings stay

    double rotation() const { return velocity.angle(); }
    bool inSight(const SteeredVehicle& vehicle) const;
    bool tooClose(const SteeredVehicle& vehicle) const { return position.dist(vehicle.position) < tooCloseDist; }

private:
    Vector2D steer(Vector2D target) const;

    Vector2D force_;
    double wanderAngle_ = 0;
};
