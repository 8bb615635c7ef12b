/*
 * Runs a battle wave by wave, either frame by frame through enterFrame() or at once through run().
 * Each wave is prepared and started, then ticks let the fighters act until a camp is empty or the
 * time is up. After that the survivors report themselves until both counts are 0, and
 * checkWaveOver() begins the next wave or ends the battle. all_ owns the fighters, the fallen too,
 * while the camps and the other lists hold plain pointers into it.
 */
#include "features/fight/Battle.h"

#include <algorithm>

#include "core/log/Log.h"
#include "engine/base/log.h"

using namespace BattleConst;

namespace {

constexpr int64_t mostPasses = 100000;  // of a battle that is computed at once

// Takes the place of a missing view, so that no call on view_ needs a null check. Battles without
// a view share it.
IBattleView unseen;

}  // namespace

Battle::Battle(std::vector<FighterData> ours, std::vector<WaveInfoData> theirs, BattleSettings settings, IBattleView* view)
    : clock(view ? *view : unseen), isAuto(settings.isAuto), myRoles_(std::move(ours)), waves_(std::move(theirs)),
      settings_(std::move(settings)), view_(view ? view : &unseen),
      random_(settings_.seed ? *settings_.seed : std::random_device()())
{
    // place() uses locate as an index into the camp, so units without a valid slot must go first.
    auto hasNoSlot = [](const FighterData& unit) { return !isSlot(unit.locate); };
    std::erase_if(myRoles_, hasNoSlot);
    for (WaveInfoData& wave : waves_) std::erase_if(wave.pets, hasNoSlot);
}

void Battle::run()
{
    if (!isPrepared_) begin();
    while (!isOver_) step();
}

void Battle::begin()
{
    // A battle without waves is over at once, and battleResult() is not called for it.
    if (!waves_.empty()) return view_->readyBattle(true, {this, &Battle::start});
    isOver_ = true;
}

void Battle::step()
{
    clock.step({this, &Battle::tick});
    checkWaveOver();
    checkLimit();
}

void Battle::enterFrame(double ms)
{
    clock.enterFrame(ms, {this, &Battle::tick});
    checkWaveOver();
}

// Shown, the clock stops when the fight is over; unseen, it goes on to the wave's end.
void Battle::tick()
{
    if (isBattleing || !settings_.isLive) {
        ++curframes;
        if (!clock.countdown()) {
            // An unseen battle ticks on after a win, so running out of time must not overwrite a
            // result that is already decided.
            if (victoryCampPart == -1) victoryCampPart = DRAW;
            isBattleing = false;
        }
    }
    excuteAction();
}

void Battle::excuteAction()
{
    // Comes before the actions, so a camp that was emptied since the last check ends the fight
    // before anyone acts again.
    if (isBattleing) checkWin();
    for (Camp* camp : {&fighters, &monsters}) {
        // The slot is read when its turn comes: dead() may have emptied it earlier in the same
        // pass.
        for (Fighter*& slot : *camp) {
            if (slot) slot->checkAction();
        }
    }
}

void Battle::checkWin()
{
    bool isOurs = fighterPepleCnt_ > 0, isTheirs = monsterPepleCnt_ > 0;
    if (isOurs && isTheirs) return;
    victoryCampPart = isOurs ? WIN : isTheirs ? LOSE : DRAW;
    if (settings_.isLive) Log::info("battle: wave and winner", curBattleNum, victoryCampPart);  // an unseen one's caller tells
    isBattleing = false;
}

// Takes a survivor out of his camp's count once the fight is decided. reported_ makes repeated
// calls harmless; a second subtraction would let the wave end while others are still busy.
void Battle::waitFighterVictoryAction(Fighter& fighter)
{
    if (isBattleing || std::find(reported_.begin(), reported_.end(), &fighter) != reported_.end()) return;
    reported_.push_back(&fighter);
    if (fighter.camp == CAMP_PART2) {
        --monsterPepleCnt_;
    } else {
        --fighterPepleCnt_;
        --fighterDeadCnt;
    }
}

// The next wave starts from here, when nobody is in the middle of an action.
void Battle::checkWaveOver()
{
    if (isReadyOK || isBattleing || fighterPepleCnt_ > 0 || monsterPepleCnt_ > 0 || isWaitingForBoxes_) return;
    isWaitingForBoxes_ = view_->getBoxLength() > 0;
    // Boxes that are still there put the end off; the next check after the delay looks again.
    if (isWaitingForBoxes_) return later(500, [this] { isWaitingForBoxes_ = false; });
    // Keeps later checks from ending the same wave twice, until start() resets it.
    isReadyOK = true;
    if (curBattleNum >= maxBattleNum() || victoryCampPart != WIN) return later(1500, {this, &Battle::finish});
    clock.pause(Pause::wave);
    curframes = 0;
    ++curBattleNum;
    // Both flags must fall before readyBattle(), or a start() that it calls at once would return
    // without doing anything.
    isPrepared_ = isStarted_ = false;
    view_->readyBattle(isAuto, {this, &Battle::start});
}

// Real battles stay far below this. Who makes more and more projectiles and buffs gets there sooner.
void Battle::checkLimit()
{
    size_t buffs = 0;
    for (const auto& fighter : all_) buffs += fighter->buffList.size();
    // A step counts for more the more there is to handle: 250 timeouts and 3000 buffs add 1 + 2 +
    // 3 = 6 passes.
    passes_ += int64_t(1 + clock.timeouts.size() / 100 + buffs / 1000);
    // isOver_ comes first, so a battle that has just ended keeps its result.
    if (isOver_ || passes_ + lastId_ / 10 < mostPasses) return;
    engine::log("a battle that did not end is a draw");
    isBattleing = false;
    victoryCampPart = DRAW;
    finish();
}

void Battle::finish()
{
    clock.pause(Pause::wave);
    isOver_ = true;
    view_->battleResult();
}

void Battle::prepareWave()
{
    // Works once for each wave, whether start() or an earlier caller gets here first.
    if (std::exchange(isPrepared_, true)) return;
    const WaveInfoData& wave = waves_[size_t(curBattleNum - 1)];
    curframes = 0;
    clock.battleTimerSec = (settings_.isFirstTimeLimitForAll ? waves_.front() : wave).timeLimit;
    // Our camp is placed for the first wave only, so its survivors go on with the state they have
    // and the fallen stay out.
    if (curBattleNum == 1) place(fighters, CAMP_PART1, myRoles_);
    place(monsters, CAMP_PART2, wave.pets);
}

void Battle::place(Camp& camp, int32_t number, const std::vector<FighterData>& lineUp)
{
    camp.fill(nullptr);
    for (const FighterData& unit : lineUp) {
        all_.push_back(std::make_unique<Fighter>(this, number, unit));
        camp[size_t(unit.locate)] = all_.back().get();
        all_.back()->setData();
    }
}

void Battle::start()
{
    if (std::exchange(isStarted_, true)) return;
    prepareWave();
    auto ready = [](const Camp& camp) {
        for (Fighter* fighter : camp) {
            if (fighter) fighter->initBattle();
        }
        return int32_t(std::count_if(camp.begin(), camp.end(), [](Fighter* fighter) { return fighter; }));
    };
    // Counted anew for each wave, because the survivors' reports brought the counts down to 0.
    fighterPepleCnt_ = fighterDeadCnt = ready(fighters);
    monsterPepleCnt_ = ready(monsters);
    fighter_deads_.clear();
    monster_deads_.clear();
    reported_.clear();
    victoryCampPart = -1;
    isReadyOK = false;
    isBattleing = true;
    curframes = 0;
    clock.goon(Pause::wave);
}

void Battle::later(double ms, Callback<void()> callback)
{
    // An unlive battle has no wall clock to wait for, so the callback runs before later() returns.
    if (!settings_.isLive) return callback();
    clock.wallClock.set(ms, std::move(callback));
}

void Battle::dead(Fighter& fighter)
{
    // The view is told while the fighter still stands in his slot; his own dead() runs when the
    // slot is already empty and the count lowered.
    view_->deadFighter(fighter);
    if (fighter.camp == CAMP_PART1) {
        fighters[size_t(fighter.pos)] = nullptr;
        --fighterPepleCnt_;
        fighter_deads_.push_back(&fighter);
    } else {
        monsters[size_t(fighter.pos)] = nullptr;
        --monsterPepleCnt_;
        monster_deads_.push_back(&fighter);
        dropItems.insert(dropItems.end(), fighter.data.items.begin(), fighter.data.items.end());
    }
    fighter.dead();
}

void Battle::nextReplyBloodMP()
{
    for (Fighter* fighter : fighters) {
        if (fighter) fighter->nextReplyBloodMP();
    }
}

Fighters Battle::getAllBattleFighters(int32_t camp) const
{
    Fighters all;
    for (Fighter* fighter : camp == CAMP_PART1 ? fighters : monsters) {
        if (fighter) all.push_back(fighter);
    }
    // Only the fallen of the present wave, as start() clears these lists.
    const Fighters& fallen = camp == CAMP_PART1 ? fighter_deads_ : monster_deads_;
    all.insert(all.end(), fallen.begin(), fallen.end());
    return all;
}

Fighter* Battle::getFighter(int32_t globalPos) const
{
    if (!isGlobalPos(globalPos)) return nullptr;
    // Our slots come first: position MAX_ROLE_CNT + 2 is slot 2 of the monsters.
    return globalPos < MAX_ROLE_CNT ? fighters[size_t(globalPos)] : monsters[size_t(globalPos - MAX_ROLE_CNT)];
}

double Battle::getTotalPower(int32_t camp) const
{
    if (settings_.pbpis.empty()) return 0;
    double power = 0;
    for (const Fighter* fighter : camp == CAMP_PART1 ? fighters : monsters) power += fighter ? fighter->data.totalPower : 0;
    // Each weight adds a hundredfold, for either camp: fighters of 300 and 200 with weights 2 and
    // 3 make 1000. Without weights the power is 0, whoever stands there.
    for (const PveBattlePowerInfoData& weight : settings_.pbpis) power += 100 * weight.val;
    return std::ceil(power);
}

// Draws also for what can't happen: the rest of the battle must not depend on it.
bool Battle::hit(double chance)
{
    double drawn = random();
    // A drawn 0 misses, so a chance of 0 can't hit. A chance of 0.3 hits at 0.3 but not at 0.31.
    return drawn > 0 && drawn <= chance;
}

Fighters Battle::getAttactRange(Fighter& caster, int32_t camp, int32_t range, int32_t rule)
{
    if (camp < SkillConst::CAMP_0 || camp > SkillConst::CAMP_2) return {};
    if (camp == SkillConst::CAMP_2 && range == SkillConst::RANGE_0) return {&caster};
    // Sides are relative to the caster: CAMP_0 means his opponents, so a monster with it aims at
    // fighters. The other camps mean his own side.
    const Camp& side = (camp == SkillConst::CAMP_0) == (caster.camp == CAMP_PART1) ? monsters : fighters;
    // Only this rule draws a number; a further draw would shift those that follow.
    int32_t randomPos = rule == SkillConst::TARGETRULE_2 ? int32_t(random() * MAX_ROLE_CNT) : 0;
    Fighter* target = checkRule(side, caster.pos, rule, randomPos);
    return target ? checkRange(*target, side, range) : Fighters();
}

void Battle::record(int32_t action, const std::vector<Value>& arguments)
{
    // curframes restarts with each wave, so an event's time is clear only together with the wave's
    // number.
    if (settings_.isBattleRecord) events_.write(curBattleNum, curframes, action, arguments);
}
