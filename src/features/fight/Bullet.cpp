#include "features/fight/Bullet.h"

#include <algorithm>

#include "features/fight/BattleConst.h"
#include "features/fight/Fighter.h"

using namespace BattleConst;

namespace {

constexpr double nearEnough = 40;
constexpr int longestFlight = 200;  // ticks; then it has arrived wherever it strayed to

// "0,-100|50,0". It can't pass more way points than it flies ticks.
std::vector<Vector2D> wayPoints(std::string_view track)
{
    std::vector<Vector2D> points;
    while (!track.empty() && points.size() < longestFlight) {
        std::string_view pair = track.substr(0, track.find('|'));
        track.remove_prefix(std::min(track.size(), pair.size() + 1));
        size_t comma = std::min(pair.find(','), pair.size());
        points.emplace_back(toNumber(pair.substr(0, comma)), toNumber(pair.substr(std::min(comma + 1, pair.size()))));
    }
    return points;
}

// The middle of the struck line lies beside the first target, that of a row on its middle slot.
Vector2D middleOf(const Fighter& first, int32_t range)
{
    bool isFront = first.pos < 3;
    if (range == SkillConst::RANGE_2) return slotPoint(first.camp, isFront ? 1 : 4);
    return first.position + Vector2D(isFront == (first.camp == CAMP_PART1) ? -60 : 60, 0);
}

}  // namespace

// Sets the aim point, and tells who is aimed at, if it is a fighter.
Fighter* Bullet::aimAt()
{
    Fighter* first = targetObjList.front();
    switch (skill.bulletBehavior) {
    case SkillConst::BULLET_LINE1:
        first = *std::min_element(targetObjList.begin(), targetObjList.end(),
                                  [](const Fighter* a, const Fighter* b) { return a->pos < b->pos; });
        break;
    case SkillConst::BULLET_LINE2:
        if (skill.range != SkillConst::RANGE_1 && skill.range != SkillConst::RANGE_2) break;
        targetPos = middleOf(*first, skill.range);
        return nullptr;
    case SkillConst::BULLET_RANGE_ALL: {
        bool isLeft = (sourceObj.camp == CAMP_PART1) != (skill.camp == SkillConst::CAMP_0);
        int32_t camp = isLeft ? CAMP_PART1 : CAMP_PART2;
        targetPos = {(slotPoint(camp, 1).x + slotPoint(camp, 4).x) / 2, slotPoint(camp, 1).y};
        return nullptr;
    }
    }
    targetPos = first->position - Vector2D(0, 80);
    return first;
}

Bullet::Bullet(Fighter& source, const SkillData& skillData, Fighters targets)
    : sourceObj(source), skill(skillData), targetObjList(std::move(targets))
{
    isAtSelf_ = aimAt() == &sourceObj;
    Vector2D point = sourceObj.position;
    if (skill.bulletTatget == SkillConst::BULLET_RELATIVE_1) point = targetPos;
    if (skill.bulletTatget == SkillConst::BULLET_RELATIVE_2) point = {};

    // The first way point moves the start, each later one goes on from the one before.
    double mirror = sourceObj.camp == CAMP_PART1 ? 1 : -1;
    for (Vector2D step : wayPoints(skill.bulletTrack)) trackxys_.push_back(point = point + Vector2D(mirror * step.x, step.y));
    vehicle.position = trackxys_.empty() ? point : trackxys_.front();
    if (!trackxys_.empty()) trackxys_.erase(trackxys_.begin());
    if (skill.bulletTatget != SkillConst::BULLET_RELATIVE_2) trackxys_.push_back(targetPos);

    bool hasSpeed = skill.bulletSpeed > 0;
    vehicle.mass = hasSpeed ? 0.1 + (60.0 - skill.bulletSpeed) * 0.001 : 0.1;
    vehicle.maxSpeed = hasSpeed ? skill.bulletSpeed : 60;
    vehicle.pathThreshold = nearEnough;
}

// Before it flies it points at its aim.
double Bullet::rotation() const
{
    return vehicle.velocity.isZero() ? (targetPos - sourceObj.position).angle() : vehicle.rotation();
}

bool Bullet::fly()
{
    double from = sourceObj.position.x, now = vehicle.position.x, to = targetPos.x;
    bool isPast = (from > to && now < to) || (from < to && now > to);
    if (isAtSelf_ || isPast || vehicle.position.dist(targetPos) < nearEnough || ++flight_ > longestFlight) {
        vehicle.position = targetPos;
        return true;
    }
    vehicle.followPath(trackxys_);
    vehicle.update();
    return false;
}
