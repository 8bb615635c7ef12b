#pragma once
#include "core/names.h"
#include "features/fight/steering.h"
#include "features/fight/targeting.h"

struct SkillData;

// A projectile: it carries one hit of a skill from the shooter to its targets. This is where it is; the
// picture is the view's. It flies without a battle, so that a replay can show it.
struct Bullet : engine::Object {
    // Aims at where the first of the targets stands now, as the skill's projectiles do.
    Bullet(Fighter& sourceObj, const SkillData& skill, Fighters targetObjList);

    bool fly();  // one tick; true when it has arrived
    void strike();
    void hitTargetComplete();  // one target has taken it
    double rotation() const;

    int32_t id = 0;  // later projectiles have higher ones
    Fighter& sourceObj;
    const SkillData& skill;
    Fighters targetObjList;
    Vector2D targetPos;  // where it aims
    SteeredVehicle vehicle;
    int32_t hit = 0, index = 0;  // of the use of the skill, and of the hit

    // What the hit does to each target, by global position.
    struct Result {
        bool isBeMiss = false, isCrit = false;
        double hurtNum = 0;
    };
    std::array<Result, 12> results{};
    Fighters dtfBuffRole;  // who gets the skill's buffs beside the targets
    size_t hitTargetCnt = 0;
    bool isReleased = false;  // it strikes nobody any more

private:
    Fighter* aimAt();

    bool isAtSelf_ = false;
    int flight_ = 0;
    std::vector<Vector2D> trackxys_;
};
