#pragma once
#include "features/fight/BattleConst.h"
#include "features/fight/Buff.h"
#include "features/fight/Bullet.h"
#include "features/fight/FighterData.h"

class Battle;

enum class FighterState { none, stand, atk, dtf, dead, battleend };

// One combatant of a battle. In each tick it does what goes on whatever it is doing (halos, buffs,
// projectiles, the choice of the next skill), then what its state asks for.
class Fighter {
public:
    // A replay has no battle, and uses only setData(), the data and the place.
    Fighter(Battle* battle, int32_t camp, FighterData data);

    void setData();     // its first health and energy, and what its skills change for good
    void initBattle();  // ready for a wave
    void checkAction();
    void superSkill();  // the player casts its ultimate
    void nextReplyBloodMP();
    bool isDead() const { return isFallen || !(data.curHP > 0); }
    bool isMirror() const { return camp != BattleConst::CAMP_PART1; }

    // Health and energy stay between 0 and their maximum; what is not a number changes nothing.
    struct HPChange {
        bool isCrit = false;
        bool isTold = true;  // a change of 0 shows as "immune"
        bool isCanKo = true;
    };
    void updateHP(double amount, HPChange how);
    void updateEnergy(double amount, bool isPop = false);

    void hurt(const Ref<Bullet>& bullet);
    void addBuff(const BuffData& buff, Fighter& caster, const SkillData& skill);
    void forgetBuff(const Buff& buff);
    void changeState(FighterState state, bool isCover = true);
    void dead();  // it has left the battle

    Battle* const battle;
    FighterData data;
    const int32_t camp, pos, globalPos;
    const Vector2D position;
    double scale = 1;
    double totalHurt = 0;  // damage dealt in this wave

    SkillData* curSkill = nullptr;  // being cast, or the last one cast
    SkillData* manualSkill = nullptr;
    bool isCanUseSuperSkill = false;
    bool isCanBeAtk = false;
    bool isFallen = false;
    bool buff_confusion = false, buff_silence = false, buff_charm = false;
    bool buff_dizz = false, buff_Invincible = false, buff_sleep = false;
    std::vector<Ref<Buff>> buffList;
    std::vector<Ref<Bullet>> bulletList;  // fired and not yet arrived

private:
    void addBlood(double amount);
    void popText(int32_t kind, const std::string& text, const char* font);
    void scaleFighter(bool isUp);
    void clearBuffs();
    void checkMyInvalidBuff();

    void castHaloSkills();
    void checkSkills();
    bool isCandidate(const SkillData& skill) const;
    void checkSuperSkill(const SkillData& skill);
    void lightHead(bool isReady);

    Fighters getAttackList(const SkillData& skill);
    Fighters getDtfBuffRoles(const SkillData& skill, const Fighters& targets);
    Ref<Bullet> makeBullet(const SkillData& skill, Fighters targets, Fighters dtfBuffRole);
    void release(const Ref<Bullet>& bullet);
    void arrive(const Ref<Bullet>& bullet);

    // The states, and the steps of an attack.
    void enter();
    void execute();
    void exit();
    void fall();
    Callback<void()> next(void (Fighter::*step)());
    void useSkill();
    void cutinComplete();
    void cast();
    void actionStep();
    void waitForHit();
    void fire();
    void fireHit();
    void finishAttack();
    std::vector<Ref<Bullet>> getHitBullet(const Fighters& targets);

    // Being hit.
    struct ExtraEffect {
        double hurtAdditionRate = 0, atkHpAddRate = 0, addHealRate = 0;
        bool isFired = false;
    };
    double readyHurt(Bullet& bullet);
    bool checkBreakSkill(const SkillData& skill, double damage) const;
    void takeQueuedHit();
    void takeHit(Bullet& bullet, bool isBreakSkill);
    ExtraEffect checkExtraSkillEffect(const Fighter& shooter, const SkillData& skill) const;
    void takeHealing(Bullet& bullet, const ExtraEffect& extra);
    void takeDamage(Bullet& bullet, const ExtraEffect& extra, bool isBreakSkill);
    void recordHurt(const SkillData& skill, const Value& crit, double change, bool isBreakSkill);
    void reflect(Fighter& shooter, double damage) const;
    void checkDTFBuff(Bullet& bullet);
    void knockedOutBy(Fighter& shooter, const SkillData& skill, const ExtraEffect& extra);

    FighterState state_ = FighterState::none;
    bool isExecuted_ = false;         // this visit of the state has done its work
    bool isTapped_ = false;           // the player has paid for an ultimate: no other skill takes its place before its first hit
    bool isHaleSkill_ = false;        // the halos of this wave are cast
    bool iskillDefOneBlood_ = false;  // this use of a skill has healed for a knock-out
    bool isOverflowLogged_ = false;
    double commonSkillCD_ = 0;  // ms that hold back all skills but the ultimate
    double passiveReduceMP_ = 0, passiveReduceCtrlRate_ = 0;
    int32_t beKOGlobalPos_ = -1;  // whose hit knocked it out

    int32_t ticket_ = 0;                       // of the attack's next step
    int32_t hit_ = 0, hitTimer_ = -1;          // the attack's next hit, and the timeout it waits for
    std::vector<Ref<Bullet>> fireBullets_;     // made for the first hit
    std::vector<Ref<Bullet>> hurtBulletList_;  // hits that interrupt, not yet taken
};
