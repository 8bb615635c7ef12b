#pragma once
#include "core/names.h"
#include "features/fight/SkillData.h"

class Fighter;

// One buff on one fighter, made with make(). It acts at once; what it changed is taken back when it ends,
// except health and energy.
class Buff : public engine::Object {
public:
    Buff(Fighter& source, Fighter& target, const SkillData& skill, const BuffData& data);
    void init() override;

    void checkAction();                                                 // one tick
    void updateBuffData(const BuffData& data, const SkillData& skill);  // given again
    void checkAccHurt(double hurt);                                     // its holder sleeps, and its health changes by this
    void removeBuff();

    int32_t id = 0;  // later buffs have higher ones
    Fighter& source;
    Fighter& target;
    BuffData data;
    bool isDurBuff = false;

private:
    void setStrength(const SkillData& skill) { data.propNum = data.baseNum + data.buffGrown * (skill.level - 1.0); }
    void initCD();
    void useBuff();
    void removeBuffEff();
    void changeHP();
    void changeProperty(bool isAdd);
    double getType2Value(bool isAdd) const;
    void setCtrlSkill(bool isSet);
    void setShield(bool isSet);
    bool isRemove() const;

    int32_t sourceSkillType_ = -1, effectId_ = 0;
    double curCD_ = 0, curTotalCD_ = 0;  // ms left in this period, and after it
    bool isEnded_ = false;
};
