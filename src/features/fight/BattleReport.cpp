/*
 * Replays a recorded battle to a view, wave by wave. prepareWave() fills the field and start()
 * lets the clock run; from then on each tick plays the events due in it and moves the projectiles.
 * When a wave's events are used up, the clock is paused and the view is asked to ready the next
 * wave or to show the result. Two budgets run through all of this: ticksLeft_ bounds the whole
 * replay and sightsLeft_ what is shown at once. Health, energy and deaths follow the record even
 * when the second is spent.
 */
#include "features/fight/BattleReport.h"

#include <algorithm>

using namespace BattleConst;
using namespace RecordKeys;

namespace {

// All beyond a real fight, which pauses for a cut-in, too, and between its waves.
constexpr int32_t longestReplay = LONGEST_FIGHT / ACT_TIME, cutInTicks = 1100 / ACT_TIME, waveTicks = 3500 / ACT_TIME;
// A burst may use 300 at once; an empty budget takes 25 ticks to fill again.
constexpr int32_t mostSights = 300, sightsPerTick = 12;
constexpr size_t mostEffects = 16, mostProjectiles = 60;  // of one fighter
constexpr double largestScale = 3;

std::string nameIn(const Value& value)
{
    std::string name = BattleReportDataParse::textOf(value);
    return name == "null" ? "" : name;
}

// NaN or infinity would stick in a fighter's health or energy for good, so either counts as 0.
double amountIn(const Value& value) { return std::isfinite(value.number()) ? value.number() : 0; }

// Where a projectile aims depends on its skill's camp and range, which a record tells only by who was aimed at.
void learnReach(SkillData& skill, const Fighter& shooter, const Fighters& targets)
{
    const Fighter& first = *targets.front();
    skill.camp = first.camp == shooter.camp ? SkillConst::CAMP_1 : SkillConst::CAMP_0;
    if (targets.size() == 1) return;  // could be the last of any range
    // Slots 1 and 4 share a line, 0 and 2 a row; 0 and 4 share neither and give RANGE_4.
    const bool isLine = std::ranges::all_of(targets, [&](const Fighter* one) { return one->pos % 3 == first.pos % 3; });
    const bool isRow = std::ranges::all_of(targets, [&](const Fighter* one) { return one->pos / 3 == first.pos / 3; });
    skill.range = isLine ? SkillConst::RANGE_1 : isRow ? SkillConst::RANGE_2 : SkillConst::RANGE_4;
}

}  // namespace

// The replay starts with 5400 ticks. Each one played takes 1, a cut-in 22 more and the end of a
// wave 70.
BattleReport::BattleReport(BattleReportDataParse record, IBattleView& view)
    : reports(std::move(record)), clock(view), view_(view), ticksLeft_(longestReplay), sightsLeft_(mostSights)
{}

// A fighter's first energy is among the wave's events.
Fighters BattleReport::prepareWave()
{
    // all_ keeps every fighter until the replay is destroyed, so pointers held by delayed steps
    // outlive the fighter's place in field_. If two units name the same slot, the later one takes
    // it.
    const auto place = [this](int32_t camp, const std::vector<FighterData>& lineUp) {
        for (const FighterData& unit : lineUp) {
            Fighter& fighter = *all_.emplace_back(std::make_unique<Fighter>(nullptr, camp, unit));
            fighter.setData();
            fighter.data.curMP = 0;
            field_[size_t(fighter.globalPos)] = &fighter;
        }
    };
    // Survivors of camp 1 stay as they are and carry their health into the next wave. That is why
    // camp 1 is placed only once, while camp 2 is replaced each time.
    for (Fighter*& fighter : field_)
        if (fighter && (fighter->isFallen || fighter->camp == CAMP_PART2)) fighter = nullptr;
    if (curBattleNum == 1) place(CAMP_PART1, reports.team1.front());
    place(CAMP_PART2, reports.team2[size_t(curBattleNum - 1)]);
    clock.battleTimerSec = reports.timeLimit;

    Fighters standing(field_.begin(), field_.end());
    std::erase(standing, nullptr);
    return standing;
}

std::span<const RecordInfo> BattleReport::recordInfoList() const
{
    // The list is indexed by wave number from 1, and entry 0 stays empty. A wave without recorded
    // events is answered with an empty span.
    if (size_t(curBattleNum) >= reports.recordInfoList.size()) return {};
    return reports.recordInfoList[size_t(curBattleNum)];
}

std::vector<std::string> BattleReport::buffEffects() const
{
    std::set<std::string> effects;
    for (const RecordInfo& event : recordInfoList())
        if (event.a1 == ACTION_EFFET && effects.size() < mostEffects * field_.size()) effects.insert(nameIn(event.a2[2]));
    return {effects.begin(), effects.end()};
}

void BattleReport::start()
{
    for (Fighter* fighter : field_) {
        if (!fighter) continue;
        fighter->scale = 1;
        view_.initFighter(*fighter);
    }
    curIndex_ = 0;
    // The first tick raises this to 0, so events of tick 0 play before the countdown has moved; it
    // begins with tick 1.
    curframes_ = -1;  // the first tick plays the set-up
    isBattleing_ = true;
    clock.goon(Pause::wave);
}

Fighter* BattleReport::getFighter(int32_t globalPos) const
{
    // Fallen fighters keep their place in field_ for compareData(), but nothing can happen to them
    // or be aimed at them any more.
    Fighter* fighter = isGlobalPos(globalPos) ? field_[size_t(globalPos)] : nullptr;
    return fighter && !fighter->isFallen ? fighter : nullptr;
}

void BattleReport::excuteAction()
{
    if (!isBattleing_) return;
    if (++curframes_ > 0) clock.countdown();
    --ticksLeft_;
    sightsLeft_ = std::min(mostSights, sightsLeft_ + sightsPerTick);
    // Before the projectiles, so one shot in this tick also makes its first move in it. If the
    // wave ends here, the projectiles are already dropped and the loop below finds none.
    playDueEvents();
    for (Fighter* fighter : field_) {
        if (!fighter) continue;
        std::erase_if(fighter->bulletList, [this](const Ref<Bullet>& bullet) {
            const bool hasArrived = bullet->fly();
            if (hasArrived) view_.toBang(*bullet);
            return hasArrived;
        });
    }
}

// What follows a cut-in in its tick waits for its end, as the skill did in the fight.
void BattleReport::playDueEvents()
{
    const std::span<const RecordInfo> events = recordInfoList();
    while (curIndex_ < events.size() && ticksLeft_ > 0) {
        const RecordInfo& event = events[curIndex_];
        if (event.f > curframes_) return;
        // Moved on before the event is played: after a cut-in, playDueEvents() is called again and
        // must go on behind it, not start it anew.
        ++curIndex_;
        Fighter* fighter = getFighter(event.globalPos());
        // Events are expected in order of time. One at tick 3 that stands behind one at tick 5 is
        // passed over, as is one whose fighter has fallen.
        if (event.f < curframes_ || !fighter) continue;
        if (event.a1 == ACTION_CUTIN && beginCutIn(event.a2, *fighter)) return;
        play(event, *fighter);
    }
    // Reached when the last event has been played, in the same tick, or when the time for the
    // whole replay is spent, even with events left.
    readyNextBattle();
}

void BattleReport::readyNextBattle()
{
    isBattleing_ = false;
    clock.pause(Pause::wave);
    ticksLeft_ -= waveTicks;
    for (Fighter* fighter : field_)
        if (fighter) clearFighterState(*fighter);
    // Entry 0 is unused, so with a list of 3 entries wave 2 is the last.
    if (size_t(curBattleNum) + 1 >= reports.recordInfoList.size() || ticksLeft_ <= 0) {
        // On the wall clock, because the battle's own timeouts stand still during the pause set
        // above.
        clock.wallClock.set(2000, [this] { view_.battleResult(); });
        return;
    }
    // Raised before the view is asked, since prepareWave() picks the line-up by it.
    ++curBattleNum;
    clock.wallClock.set(2000, [this] { view_.readyBattle(true, {this, &BattleReport::start}); });
}

// Asked before each effect, projectile, sound and text.
bool BattleReport::mayShow()
{
    // Asking already spends one, so a caller should test its other conditions first.
    if (sightsLeft_ == 0) return false;
    --sightsLeft_;
    return true;
}

void BattleReport::play(const RecordInfo& event, Fighter& fighter)
{
    const Value& args = event.a2;
    // These change the fighter's state or take something off the screen, so they are handled
    // before the budget is asked. What comes after it is only for show and may be dropped without
    // the replay going astray.
    switch (event.a1) {
    case ACTION_EFFET: return addEffect(args, fighter);
    case ACTION_BULLET: return shoot(args, fighter);
    case ACTION_HURT: return hurt(args, fighter);
    case ACTION_REMOVE_BUFF:
        // An effect that was left out for lack of budget was never put into the set, so the view
        // isn't told to remove it.
        if (effects_[size_t(fighter.globalPos)].erase(args[0].integer())) view_.removeEffect(fighter, args[0].integer());
        return;
    case ACTION_HP: return HP(fighter, amountIn(args[1]), false);
    case ACTION_MP: fighter.data.changeMP(amountIn(args[1])); return view_.updateEnergy(fighter, 0, false);
    case ACTION_HP_MAX: fighter.data.EXTRA_MAX_HP += amountIn(args[1]); return view_.updateHP(fighter, 0, false);
    case ACTION_MP_MAX: fighter.data.EXTRA_MP_MP += amountIn(args[1]); return view_.updateEnergy(fighter, 0, false);
    case ACTION_DEAD: return KO(fighter);
    case ACTION_HEAD_GRAY: return view_.updateHeadState(fighter, args[1].integer() == 1);
    case ACTION_POPTEXT: return popText(args, fighter);
    }
    if (!mayShow()) return;
    switch (event.a1) {
    case ACTION_CAST:
        view_.playAudio(nameIn(args[2]));
        view_.doAction(fighter, nameIn(args[1]), nullptr);
        return view_.call(nameIn(args[3]), fighter.position, fighter.isMirror());
    case ACTION_HEAD_EFFECT: return view_.updateSuperSkillCDView(fighter, args[1].integer() == 1);
    case ACTION_SHOOT: view_.doAction(fighter, nameIn(args[1]), nullptr); return view_.playAudio(nameIn(args[2]));
    case ACTION_SCALE:
        fighter.scale = std::clamp(amountIn(args[2]), 0.0, largestScale);
        return view_.scaleFighter(fighter, amountIn(args[1]));
    case ACTION_PLAYAC:
        if (args[2].integer() == 1) return view_.loopAction(fighter, nameIn(args[1]));
        return view_.doAction(fighter, nameIn(args[1]), nullptr);
    }
}

bool BattleReport::beginCutIn(const Value& event, const Fighter& fighter)
{
    const std::string res = nameIn(event[1]);
    // Empty art has to be caught here: the clock would answer it by calling playDueEvents() at
    // once, from inside playDueEvents().
    if (!playCutIn || res.empty()) return false;
    ticksLeft_ -= cutInTicks;
    clock.playCutIn({res, nameIn(event[2]), fighter.camp == CAMP_PART1, {this, &BattleReport::playDueEvents}});
    return true;
}

// On the figure, not at the event's point: that counts in the window of who recorded it.
void BattleReport::addEffect(const Value& event, Fighter& fighter)
{
    std::set<int32_t>& shown = effects_[size_t(fighter.globalPos)];
    if (shown.size() >= mostEffects || !mayShow()) return;
    // Only an effect marked 1 lasts and needs its id kept for removal; others are played once and
    // forgotten.
    if (event[3].integer() != 1) return view_.call(nameIn(event[2]), fighter.position, fighter.isMirror());
    shown.insert(event[0].integer());
    view_.addEffect(fighter, event[0].integer(), nameIn(event[2]));
}

void BattleReport::shoot(const Value& event, Fighter& shooter)
{
    const auto skill = std::ranges::find(shooter.data.skills, event[0].integer(), &SkillData::id);
    if (skill == shooter.data.skills.end()) return;
    // The list holds the skill, the shooter, then one list of targets for each projectile: {7, 2,
    // {6, 8}, {9}} is two projectiles of skill 7 from place 2. Skipping two entries needs at least
    // two, which withKnownTargets() provides.
    for (const Value& aimedAt : std::span(event.items()).subspan(2)) {
        Fighters targets;
        for (const Value& pos : aimedAt.items())
            if (Fighter* target = getFighter(pos.integer())) targets.push_back(target);
        if (targets.empty()) continue;
        if (shooter.bulletList.size() >= mostProjectiles || !mayShow()) return;
        // Rewrites the shooter's own skill, so it has to be done for each projectile before that
        // one is made.
        learnReach(*skill, shooter, targets);
        view_.addBullet(shooter.bulletList.emplace_back(make<Bullet>(shooter, *skill, std::move(targets))));
    }
}

// A miss stands in a record twice, as a text and as a hit, and is shown once.
void BattleReport::hurt(const Value& event, Fighter& fighter)
{
    // Whatever this hit is, the remembered miss is used up, so it can hide only the next hit
    // recorded, and only on the same fighter.
    const bool isTold = std::exchange(missed_, nullptr) == &fighter;
    if (event[1].integer() == 1) {
        if (!isTold && mayShow()) view_.popTxt(fighter, miss, "HPp");
        return;
    }
    if (const std::string effect = nameIn(event[4]); !effect.empty() && mayShow())
        view_.call(effect, fighter.position - Vector2D(0, 100), fighter.isMirror());
    if (event[5].integer() == 1 && mayShow()) {
        view_.doAction(fighter, "damaged", nullptr);
        view_.startQuake(fighter);
    }
    HP(fighter, amountIn(event[3]), event[2].integer() == 1);
}

void BattleReport::HP(Fighter& fighter, double change, bool isCrit)
{
    fighter.data.changeHP(change);
    // The change itself was applied in full above; without budget the view gets the new health
    // with a change of 0.
    view_.updateHP(fighter, mayShow() ? change : 0, isCrit);
}

void BattleReport::popText(const Value& event, Fighter& fighter)
{
    const int32_t kind = event[1].integer();
    if ((kind != POPTEXT_MISS && kind != POPTEXT_IMMUNE) || !mayShow()) return;
    // Set only once the text has really been shown. If the budget refused it, the hit that follows
    // may still show the miss.
    missed_ = kind == POPTEXT_MISS ? &fighter : nullptr;
    view_.popTxt(fighter, nameIn(event[2]), kind == POPTEXT_MISS ? "HPp" : "HPm");
}

// What felled it may be unrecorded, as reflected damage is.
void BattleReport::KO(Fighter& fighter)
{
    // The reference stays good for the half second, even into the next wave, because all_ owns the
    // fighter.
    if (!fighter.data.items.empty()) clock.wallClock.set(500, [this, &fighter] { view_.popBox(fighter); });
    fighter.isFallen = true;
    fighter.data.curHP = 0;
    view_.updateHP(fighter, 0, false);
    clearFighterState(fighter);
    view_.deadFighter(fighter);
}

void BattleReport::clearFighterState(Fighter& fighter)
{
    // Each list is emptied before the view is called, so nothing is dropped or removed twice.
    for (const Ref<Bullet>& bullet : std::exchange(fighter.bulletList, {})) view_.dropBullet(*bullet);
    for (int32_t id : std::exchange(effects_[size_t(fighter.globalPos)], {})) view_.removeEffect(fighter, id);
}

std::vector<DataCompare> BattleReport::compareData(int32_t camp) const
{
    // The totals are stored by slot and may be shorter than the camp; a slot beyond their end
    // counts as 0.
    const std::vector<double>& totals = reports.dataCompares[camp == CAMP_PART1 ? 0 : 1];
    std::vector<DataCompare> all;
    for (const Fighter* fighter : field_) {
        if (!fighter || fighter->camp != camp) continue;
        all.push_back({fighter->data, fighter->pos, size_t(fighter->pos) < totals.size() ? totals[size_t(fighter->pos)] : 0});
    }
    return all;
}
