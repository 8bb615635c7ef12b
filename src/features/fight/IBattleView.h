#pragma once
#include <string>

#include "core/names.h"

class Fighter;
struct Bullet;
struct PveItemInfoData;

// What a battle asks of who shows it. Nobody has to: every call has a default that does nothing and is
// done at once. A figure may be shaken, scaled or late; the rules go by what the Fighter and the Bullet
// say, on the design screen of 640 x 1136, to which the view adds its offset. What is shown at random
// draws from the view's own source. An empty name asks for nothing.
class IBattleView {
public:
    virtual ~IBattleView() = default;

    // The course. Ready the next wave, calling its prepareWave() when the fighters may change, then start.
    virtual void readyBattle(bool /*isAuto*/, const Callback<void()>& start) { start(); }
    virtual void countdownTimer(double /*ms*/) {}
    virtual void standStill(bool /*isStill*/) {}  // figures, projectiles and buffs stop or go on
    virtual int getBoxLength() { return 0; }      // drop boxes to wait for before the wave is over
    virtual void battleResult() {}

    // The figures and their heads.
    virtual void initFighter(Fighter&) {}  // ready for a wave: its health bar shows
    virtual void doAction(Fighter&, const std::string& /*action*/, const Callback<void()>& end) { end(); }
    virtual void idle(Fighter&, bool /*isAtOnce*/) {}  // after the running action, unless at once
    virtual void loopAction(Fighter&, const std::string& /*action*/) {}
    virtual void scaleFighter(Fighter&, double /*seconds*/) {}  // to its scale
    virtual void startQuake(Fighter&) {}
    virtual void updateHP(Fighter&, double /*amount*/, bool /*isCrit*/) {}
    virtual void updateEnergy(Fighter&, double /*amount*/, bool /*isPop*/) {}
    virtual void popTxt(Fighter&, const std::string& /*text*/, const char* /*font*/) {}
    virtual void updateSuperSkillCDView(Fighter&, bool /*isReady*/) {}  // its ultimate can be cast
    virtual void updateHeadState(Fighter&, bool /*isGrey*/) {}          // it can't act
    virtual void deadFighter(Fighter&) {}

    // A buff's effect hangs on its figure until it ends, or another takes its id.
    virtual void addEffect(Fighter&, int32_t /*id*/, const std::string& /*effect*/) {}
    virtual void removeEffect(Fighter&, int32_t /*id*/) {}

    // Projectiles show their skill's bulletEffect, then its hitEffect when they arrive.
    virtual void addBullet(const Ref<Bullet>&) {}
    virtual void toBang(Bullet&) {}
    virtual void unHitToBang(Bullet&) {}       // its shooter fell while it flew
    virtual void dropBullet(const Bullet&) {}  // it is gone without a trace

    virtual void call(const std::string& /*effect*/, Point /*at*/, bool /*isMirror*/) {}  // an effect that plays once
    virtual void playAudio(const std::string& /*sound*/) {}
    virtual void playCutIn(const std::string& /*res*/, const std::string& /*cutin*/, bool /*isMirror*/) {}
    virtual void endCutIns() {}  // the last of those that played in a row is over
    virtual void addmoney(Fighter& /*fallen*/, int32_t /*amount*/) {}
    virtual void popBox(Fighter& /*fallen*/) {}  // its items

    // The player can cast an ultimate. True stops the battle until the tutorial calls goon.
    virtual bool checkBattleGuide(Fighter&, const Callback<void()>& /*goon*/) { return false; }
};
