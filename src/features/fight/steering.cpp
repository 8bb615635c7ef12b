/*
 * Turns wished movements into forces and forces into motion. A behaviour takes the velocity it
 * would like, such as full speed towards a point, and adds its difference from the current
 * velocity to force_. Because these calls add up, several can share a tick; update() then spends
 * the sum and clears it.
 */
#include "features/fight/steering.h"

#include <algorithm>
#include <cmath>

// Lengths are scaled, not rebuilt from an angle: sine and cosine differ between machines, and a battle
// must not.

double Vector2D::length() const { return std::sqrt(lengthSQ()); }

double Vector2D::angle() const { return std::atan2(y, x); }

Vector2D& Vector2D::length(double value)
{
    double now = length();
    return *this = now == 0 ? Vector2D(value, 0) : *this * value / now;
}

Vector2D& Vector2D::angle(double radians)
{
    double size = length();
    return *this = {std::cos(radians) * size, std::sin(radians) * size};
}

Vector2D& Vector2D::truncate(double max) { return length() > max ? length(max) : *this; }

double Vector2D::angleBetween(Vector2D first, Vector2D second)
{
    // Rounding can lift the product of two unit vectors slightly above 1, where acos gives no
    // number.
    return std::acos(std::clamp(first.normalize().dotProd(second.normalize()), -1.0, 1.0));
}

Vector2D SteeredVehicle::steer(Vector2D target) const { return (target - position).normalize() * maxSpeed - velocity; }

void SteeredVehicle::seek(Vector2D target) { force_ = force_ + steer(target); }

void SteeredVehicle::flee(Vector2D target) { force_ = force_ - steer(target); }

void SteeredVehicle::arrive(Vector2D target)
{
    double distance = position.dist(target);
    if (distance > arriveThreshold) return seek(target);
    // Slows in proportion: 25 away, with a threshold of 100 and a maxSpeed of 20, it wishes for 5.
    // The test for 0 avoids 0 / 0 when the threshold is 0 too.
    double speed = distance == 0 ? 0 : maxSpeed * distance / arriveThreshold;
    force_ = force_ + ((target - position).normalize() * speed - velocity);
}

void SteeredVehicle::pursue(const SteeredVehicle& target)
{
    // Aims where the target will be by the time it could be reached: 200 away at 20 a tick looks
    // 10 ticks ahead.
    seek(target.position + target.velocity * (position.dist(target.position) / maxSpeed));
}

void SteeredVehicle::evade(const SteeredVehicle& target)
{
    flee(target.position - target.velocity * (position.dist(target.position) / maxSpeed));
}

void SteeredVehicle::wander(double random)
{
    Vector2D centre = Vector2D(velocity).length(wanderDistance);
    Vector2D offset = Vector2D(wanderRadius, 0).angle(wanderAngle_);
    // Changed after use, so the random number bends the next call. 0.5 keeps the angle.
    wanderAngle_ += random * wanderRange - wanderRange * 0.5;
    force_ = force_ + centre + offset;
}

void SteeredVehicle::followPath(const std::vector<Vector2D>& path, bool loop)
{
    if (pathIndex < 0 || size_t(pathIndex) >= path.size()) return;
    // A copy, so a waypoint just reached is still sought in this call and the new one from the
    // next.
    Vector2D waypoint = path[size_t(pathIndex)];
    if (position.dist(waypoint) < pathThreshold) {
        if (size_t(pathIndex) + 1 < path.size())
            ++pathIndex;
        else if (loop)
            pathIndex = 0;
    }
    seek(waypoint);
}

void SteeredVehicle::flock(const std::vector<const SteeredVehicle*>& vehicles)
{
    Vector2D averageVelocity = velocity, averagePosition;
    int count = 0;
    for (const SteeredVehicle* vehicle : vehicles) {
        if (vehicle == this || !inSight(*vehicle)) continue;
        averageVelocity = averageVelocity + vehicle->velocity;
        averagePosition = averagePosition + vehicle->position;
        if (tooClose(*vehicle)) flee(vehicle->position);
        ++count;
    }
    if (count == 0) return;
    seek(averagePosition / count);
    force_ = force_ + (averageVelocity / count - velocity);
}

bool SteeredVehicle::inSight(const SteeredVehicle& vehicle) const
{
    Vector2D way = vehicle.position - position;
    // At rest the heading counts as +x, so a standing vehicle sees nothing to its left.
    return way.length() <= inSightDist && way.dotProd(Vector2D(velocity).normalize()) >= 0;
}

void SteeredVehicle::update()
{
    velocity = velocity + force_.truncate(maxForce) / std::max(mass, 0.001);
    force_ = {};
    // truncate() changes velocity itself, so the capped speed is carried into the next tick.
    position = position + velocity.truncate(maxSpeed);
}

void SteeredVehicle::reset()
{
    force_ = position = velocity = {};
    pathIndex = 0;
}
