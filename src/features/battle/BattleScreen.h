#pragma once
#include <array>

#include "core/mvc/IView.h"
#include "features/fight/BattleClock.h"
#include "features/fight/BattleConst.h"
#include "features/fight/targeting.h"

class BattleHead;
class BattlePopTxt;
class BattleUI;
class FighterUI;
class MainbattleMenuPanel;
class SkeletonSprite;

// What the live battle and the replay have in common: the scene, the curtain, the pause menu, and all that an IBattleView
// is asked to show (battleSights.cpp). Who derives from it has the fighters and their clock.
class BattleScreen : public IView, public IBattleView {
public:
    BattleScreen();
    ~BattleScreen() override;
    static BattleScreen* current();  // null in the town

    void close() override;  // before the fighters go: it lets go of all that points to them
    engine::DisplayObject* content() override;
    BattleUI* scene() const { return view.get(); }  // null while it is closed
    void showPauseMenu();

    void countdownTimer(double ms) override;
    void standStill(bool isStill) override;
    int getBoxLength() override;
    void initFighter(Fighter& fighter) override;
    void doAction(Fighter& fighter, const std::string& action, const Callback<void()>& end) override;
    void idle(Fighter& fighter, bool isAtOnce) override;
    void loopAction(Fighter& fighter, const std::string& action) override;
    void scaleFighter(Fighter& fighter, double seconds) override;
    void startQuake(Fighter& fighter) override;
    void updateHP(Fighter& fighter, double amount, bool isCrit) override;  // an amount of 0 only refreshes the bars
    void updateEnergy(Fighter& fighter, double amount, bool isPop) override;
    void popTxt(Fighter& fighter, const std::string& text, const char* font) override;
    void updateSuperSkillCDView(Fighter& fighter, bool isReady) override;
    void updateHeadState(Fighter& fighter, bool isGrey) override;
    void deadFighter(Fighter& fighter) override;
    void addEffect(Fighter& fighter, int32_t id, const std::string& effect) override;
    void removeEffect(Fighter& fighter, int32_t id) override;
    void addBullet(const Ref<Bullet>& bullet) override;
    void toBang(Bullet& bullet) override;
    void unHitToBang(Bullet& bullet) override;
    void dropBullet(const Bullet& bullet) override;
    void call(const std::string& effect, Point at, bool isMirror) override;
    void playAudio(const std::string& sound) override;
    void playCutIn(const std::string& res, const std::string& cutin, bool isMirror) override;
    void endCutIns() override;
    void addmoney(Fighter& fallen, int32_t amount) override;
    void popBox(Fighter& fallen) override;

protected:
    struct Wave {
        int32_t number = 1, count = 1;
        std::string map, music;
    };
    void open(int32_t type, BattleClock& clock, bool isShowTime = true);  // a new scene; the clock lives until close()
    void transitionEffect(const Wave& wave);                              // the curtain, which calls the next two
    virtual Fighters updateBattleData() = 0;                              // sets the wave's time, and answers who stands in it
    virtual void startBattle() = 0;
    virtual void enterFrame(double ms) = 0;
    virtual void funCallBack(int32_t code);       // what the player asks for, by the VIEWFUNs of BattleConst
    virtual bool isAtStake() const = 0;           // who leaves now has lost
    void sayWhatLeavingMeans();                   // in the pause menu
    virtual void reopenResult();                  // another panel has taken its place; nothing before the end
    void initHeadView(const Fighters& fighters);  // the heads of those who stand, and empty places
    void playResultEffect(bool isWin);

    Ref<BattleUI> view;
    int32_t battleType = 0;

private:
    void frame(double seconds);
    void panelGone();
    void updateAutModeUI();
    void leaveToTown();
    void placeFigures(const Fighters& fighters);
    FighterUI* figure(const Fighter& fighter) const;  // null before it is placed and after its fall
    BattleHead* head(const Fighter& fighter) const;   // null for an enemy
    void moveBullets();

    BattleClock* clock_ = nullptr;
    int32_t fps_ = 1;  // stays from battle to battle
    bool isStill_ = false;
    Ref<MainbattleMenuPanel> pauseMenuUI_;
    std::array<Ref<FighterUI>, 2 * BattleConst::MAX_ROLE_CNT> figures_;  // by global position
    std::array<Ref<BattlePopTxt>, 2 * BattleConst::MAX_ROLE_CNT> texts_;
    std::vector<std::pair<Ref<Bullet>, Ref<SkeletonSprite>>> flying_;
};
