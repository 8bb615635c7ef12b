#pragma once
#include <memory>
#include <optional>
#include <random>

#include "features/fight/BattleClock.h"
#include "features/fight/BattleConst.h"
#include "features/fight/Fighter.h"
#include "features/fight/RecordEvents.h"

// How a battle is fought. As it stands: unseen and at once, as in the arena.
struct BattleSettings {
    int32_t type = BattleConst::TYPE_ARENA;
    bool isLive = false;                 // display frames drive it, and what is shown takes its time
    bool isBattleRecord = true;          // its events are written down
    bool isAuto = true;                  // camp 1 casts its ultimates by itself
    bool isFirstTimeLimitForAll = true;  // or each wave has its own
    bool playCutIn = true;
    double hurtBreak = 0;                       // the share of its health that breaks a fighter's skill, percent
    std::vector<PveBattlePowerInfoData> pbpis;  // what the attributes count for in the power total
    std::string miss = "miss", immune = "immune";
    Point offset;                  // of the design screen, for the effects in the record
    std::optional<uint64_t> seed;  // or the system's chance

    // On the battle screen.
    static BattleSettings live(int32_t type)
    {
        return {.type = type, .isLive = true, .isBattleRecord = false, .isAuto = false, .isFirstTimeLimitForAll = false};
    }
};

// One fight, from its first wave to its result. It owns everything that takes part, down to the delayed
// steps; to fight again make another one, but not from inside a call to the view.
//
//     Battle battle(ours, waves, {});
//     battle.run();
//     if (battle.victoryCampPart == BattleConst::WIN) ...
//
// Live, begin() it, call enterFrame() in each display frame, and let a view show what happens.
class Battle : public engine::Object {
public:
    Battle(std::vector<FighterData> myRoles, std::vector<WaveInfoData> waves, BattleSettings settings,
           IBattleView* view = nullptr);

    void run();
    void step();  // what run() repeats: a pass of 50 ms
    void begin();
    void enterFrame(double ms);  // since the last frame
    BattleClock clock;

    // The view calls these when it readies a wave; start() does both. Each works once for a wave.
    void prepareWave();
    void start();

    // How it stands.
    int32_t victoryCampPart = -1;  // of the current wave: WIN, LOSE, DRAW, or -1
    int32_t curBattleNum = 1;      // the current wave
    int32_t maxBattleNum() const { return int32_t(waves_.size()); }
    int32_t curframes = 0;  // ticks of the current wave
    bool isAuto;
    bool isBattleing = false;
    bool isReadyOK = true;       // the wave's end has been handled
    int32_t fighterDeadCnt = 0;  // camp 1's losses in the last wave, once it is over
    int32_t getStarCnt() const { return fighterDeadCnt == 0 ? 3 : fighterDeadCnt == 1 ? 2 : 1; }
    double getTotalPower(int32_t camp) const;
    std::vector<PveItemInfoData> dropItems;

    Camp fighters{}, monsters{};                        // who stands, by slot
    Fighters getAllBattleFighters(int32_t camp) const;  // then who fell in this wave
    Fighter* getFighter(int32_t globalPos) const;       // null where nobody stands
    void nextReplyBloodMP();

    const std::vector<FighterData>& myRoles() const { return myRoles_; }
    const std::vector<WaveInfoData>& waves() const { return waves_; }
    const BattleSettings& settings() const { return settings_; }
    const RecordEvents& events() const { return events_; }

    // For the fighters.
    IBattleView& view() const { return *view_; }
    bool hit(double chance);
    Fighters getAttactRange(Fighter& caster, int32_t camp, int32_t range, int32_t rule);
    int32_t getLeaveNumByCamp(int32_t camp) const
    {
        return camp == BattleConst::CAMP_PART1 ? fighterPepleCnt_ : monsterPepleCnt_;
    }
    void dead(Fighter& fighter);
    void waitFighterVictoryAction(Fighter& fighter);
    void later(double ms, Callback<void()> callback);  // by the wall clock
    void record(int32_t action, const std::vector<Value>& arguments);
    int32_t nextId() { return ++lastId_; }

private:
    void tick();
    void excuteAction();
    void checkWin();
    void checkWaveOver();
    void checkLimit();
    void finish();
    void place(Camp& camp, int32_t number, const std::vector<FighterData>& lineUp);
    double random() { return double(random_() >> 11) * 0x1p-53; }

    std::vector<FighterData> myRoles_;
    std::vector<WaveInfoData> waves_;
    BattleSettings settings_;
    IBattleView* view_;
    std::mt19937_64 random_;
    RecordEvents events_;

    std::vector<std::unique_ptr<Fighter>> all_;
    Fighters fighter_deads_, monster_deads_;  // fallen in this wave
    Fighters reported_;                       // they have done their last action of the wave
    int32_t fighterPepleCnt_ = 0, monsterPepleCnt_ = 0;

    int32_t lastId_ = 0;
    int64_t passes_ = 0;
    bool isPrepared_ = false, isStarted_ = false, isWaitingForBoxes_ = false, isOver_ = false;
};
