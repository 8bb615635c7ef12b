#pragma once
#include <memory>
#include <set>

#include "features/fight/BattleClock.h"
#include "features/fight/BattleReportDataParse.h"
#include "features/fight/Fighter.h"

// Plays a record to a view, tick by tick. Nothing is reckoned: projectiles fly for show, and who falls is the record's word.
// Another player's client wrote it and the viewer can't leave, so what is shown at once is limited, and so is the whole time.
class BattleReport : public engine::Object {
public:
    BattleReport(BattleReportDataParse record, IBattleView& view);

    const BattleReportDataParse reports;
    BattleClock clock;
    bool playCutIn = true;
    std::string miss = "miss";

    // For each wave. The view is asked to ready all but the first, and told when the last is over.
    int32_t curBattleNum = 1;
    int32_t maxBattleNum() const { return int32_t(reports.team2.size()); }
    Fighters prepareWave();                        // answers who stands in it
    std::vector<std::string> buffEffects() const;  // of this wave: the recorded skills don't name them
    void start();
    void enterFrame(double ms) { clock.enterFrame(ms, {this, &BattleReport::excuteAction}); }

    Fighter* getFighter(int32_t globalPos) const;              // null where nobody stands
    std::vector<DataCompare> compareData(int32_t camp) const;  // each in the row of its slot

private:
    std::span<const RecordInfo> recordInfoList() const;
    void excuteAction();
    void playDueEvents();
    void readyNextBattle();
    bool mayShow();

    void play(const RecordInfo& event, Fighter& fighter);
    bool beginCutIn(const Value& event, const Fighter& fighter);
    void addEffect(const Value& event, Fighter& fighter);
    void shoot(const Value& event, Fighter& shooter);
    void hurt(const Value& event, Fighter& fighter);
    void HP(Fighter& fighter, double change, bool isCrit);
    void popText(const Value& event, Fighter& fighter);
    void KO(Fighter& fighter);
    void clearFighterState(Fighter& fighter);

    IBattleView& view_;
    std::vector<std::unique_ptr<Fighter>> all_;
    std::array<Fighter*, 2 * BattleConst::MAX_ROLE_CNT> field_{};  // who began this wave
    std::array<std::set<int32_t>, 2 * BattleConst::MAX_ROLE_CNT> effects_;
    size_t curIndex_ = 0;
    int32_t curframes_ = 0, ticksLeft_, sightsLeft_;
    const Fighter* missed_ = nullptr;  // whose miss has just been written out
    bool isBattleing_ = false;
};
