/*
 * Runs a climb over floors that are each held by a rival company, with wounds that last from one
 * fight to the next. The floors are read once and shared; the Climb of each company holds its
 * floor, the state of that floor and the wounds of both sides. A won fight takes the state from
 * TO_WIN to CHEST_WAITS, and claiming the chest leads on to the next floor. The company's own
 * wounds stay until a reset, those of the enemies are cleared with each call of climbTo().
 */
#include "devkit/server/features/campaign.h"
#include "features/fight/BattleConst.h"
#include "features/pve/PveConst.h"
#include "features/tower/TowerEnemyData.h"

namespace {

// How those stand who have fought. Everybody else is whole.
struct Wounds : std::map<Long, TowerPetInfoData> {
    // A later report replaces the earlier one for the same uuid; whoever is not named keeps what
    // was noted.
    void note(const std::vector<TowerPetInfoData>& told)
    {
        for (const TowerPetInfoData& one : told) (*this)[one.uuid] = one;
    }

    PveCharterInfoData on(PveCharterInfoData unit) const
    {
        if (!contains(unit.id)) return unit;
        // The maximum may have changed since the note was taken: 500 noted against a maximum of
        // 400 gives 400.
        unit.hpCur = std::clamp(at(unit.id).curHp, 0, unit.hpMax);
        unit.spCur = std::clamp(at(unit.id).curSp, 0, unit.spMax);
        return unit;
    }
};

struct Climb {
    int32_t floor = 1, state = TowerConst::TO_WIN;
    Wounds own, enemies;  // the enemies of that floor
    int32_t resetsToday = 0;

    int32_t stageId() const { return TowerConst::FLOOR_ID_BASE + floor; }
};

class Tower : public Feature {
public:
    Tower(DevServer& server, const Element& world)
        : Feature(server), desc_(world.text("desc")), resets_(world.number("resets")), training_(world.number("training"))
    {
        for (const Element& from : world.children("floor")) {
            const Company* holder = &server.rival(from, from.text("rival"));
            floors_.push_back({holder, from.text("bg"), from.number("coins"), catalogue.goods(from, "chest")});
        }

        server.feature<Campaign>().tellTower = [this](Company& company) { tellTower(company); };
        on(CG_TOWER_ENEMY, [this](Company& company, int32_t stageId) { tellEnemy(company, stageId); });
        on(CG_TOWER_DEPLOY, [this](Company& company) {
            std::vector<PveCharterInfoData> all;
            for (const Secretary* one : company.strongest(company.secretaries.size()))
                all.push_back(company.state<Climb>().own.on(catalogue.unit(*one)));
            company.tell(GC_TOWER_DEPLOY, with(all, towerPartyLayout));
        });
        on(CG_TOWER_START, [this](Company& company, std::vector<Long> ids) { fight(company, ids); });
        on(CG_TOWER_REWARD, [this](Company& company) { claimChest(company); });
        on(CG_TOWER_REFRESH, [this](Company& company) {
            Climb& climb = company.state<Climb>();
            require(climb.resetsToday < resets_, "今天的重置次数已经用完");
            // All that is not named falls back to its default: floor 1, TO_WIN and no wounds on
            // either side. The old count is read before the assignment overwrites it.
            climb = {.resetsToday = climb.resetsToday + 1};
            tellTower(company);
        });

        command("floor", "FLOOR [STATE]", [this](Company& company, Words& words) {
            climbTo(company.state<Climb>(), words.number());
            // Comes after climbTo(), which sets the state to TO_WIN itself.
            company.state<Climb>().state = words.number(TowerConst::TO_WIN);
        });
    }

    void found(Company& company, const Element& start) override
    {
        Climb& climb = company.state<Climb>();
        climbTo(climb, start.number("floor", 1));
        // The wounds are kept by the id of a secretary, so each key is looked up among those the
        // company has by now; a key that fits none is passed over.
        for (const std::string& key : start.words("fallen"))
            for (const Secretary& one : company.secretaries)
                if (one.person->key == key) climb.own.note({{.uuid = one.id}});
    }

    // The floor, its state and the wounds outlast the day; just the count of resets starts again.
    void newDay(Company& company) override { company.state<Climb>().resetsToday = 0; }

private:
    struct Floor {
        // Not owned: the rival has to stay at this address for as long as the floors are used.
        const Company* holder;
        std::string bg;
        int32_t coins;  // in its chest,
        Goods chest;    // and what else
    };

    int32_t topFloor() const { return int32_t(floors_.size()); }
    // Floors count from 1, the vector from 0. Number 0 wraps to a huge index, so at() throws for
    // it as it does for one above the top.
    const Floor& floorAt(int32_t number) const { return floors_.at(size_t(number) - 1); }

    // With 10 floors, 12 becomes 10 and 0 becomes 1; there has to be at least one floor, since
    // clamp needs its bounds in order. The company's own wounds are left as they are.
    void climbTo(Climb& climb, int32_t floor) const
    {
        climb.floor = std::clamp(floor, 1, topFloor());
        climb.state = TowerConst::TO_WIN;
        climb.enemies.clear();
    }

    // Built anew at each call and without wounds; tellEnemy() and fight() lay climb.enemies over
    // it in their own ways.
    static Wave waveOn(const Floor& floor)
    {
        std::vector<const Secretary*> party;
        for (const Secretary& one : floor.holder->secretaries) party.push_back(&one);
        Wave wave = Battles::waveOf(party);
        wave.bg = floor.bg;
        return wave;
    }

    void tellTower(Company& company) const
    {
        const Climb& climb = company.state<Climb>();
        // The tower is told as a chapter: isReward carries the state of the climb, and remainCnt
        // the resets left, so 3 allowed and 1 used give 2.
        ChapterData tower{.id = PveConst::TOWER_CHAPTER,
                          .bg = "skyScraper_M",
                          .chapterCur = PveConst::TOWER_CHAPTER,
                          .stageCur = climb.stageId(),
                          .difficulty = PveConst::TOWER,
                          .desc = desc_,
                          .isReward = climb.state,
                          .remainCnt = resets_ - climb.resetsToday};
        for (int32_t floor = 1; floor <= topFloor(); ++floor)
            tower.stageInfos.push_back({.id = TowerConst::FLOOR_ID_BASE + floor, .moneyCnt = floorAt(floor).coins});
        company.tell(GC_CHAPTER, with(tower, chapterLayout));
    }

    void tellEnemy(Company& company, int32_t stageId) const
    {
        const Climb& climb = company.state<Climb>();
        // On floor 3, floors 1 to 3 can be looked at. This also keeps the number for floorAt()
        // within the table.
        require(stageId > TowerConst::FLOOR_ID_BASE && stageId <= climb.stageId(), "这一层还没有开放");
        const Floor& floor = floorAt(stageId - TowerConst::FLOOR_ID_BASE);
        const Company& holder = *floor.holder;
        TowerEnemyData told{holder.name, holder.icon, holder.border, holder.level, holder.guildName, {}};
        for (const Combatant& enemy : waveOn(floor).enemies) {
            told.enemys.push_back(climb.enemies.on(catalogue.unit(enemy.secretary)));
            // climb.enemies covers just the current floor, so the enemies of the floors below are
            // shown fallen by rule, and so are those of the current floor once it is won.
            if (stageId < climb.stageId() || climb.state != TowerConst::TO_WIN) told.enemys.back().hpCur = 0;
        }
        // The list always has MAX_ROLE_CNT entries; empty places are marked by the icon "null".
        told.enemys.resize(BattleConst::MAX_ROLE_CNT, {.icon = "null"});
        company.tell(GC_TOWER_ENEMY, with(told, towerCompanyLayout));
    }

    // Those who still stand, as they stand.
    std::vector<Combatant> survivors(const std::vector<Combatant>& side, const Wounds& wounds) const
    {
        std::vector<Combatant> standing;
        for (const Combatant& one : side)
            if (const PveCharterInfoData unit = wounds.on(catalogue.unit(one.secretary)); unit.hpCur > 0)
                standing.push_back({one.secretary, one.slot, unit.hpCur, unit.spCur});
        return standing;
    }

    void fight(Company& company, const std::vector<Long>& ids)
    {
        const Climb& climb = company.state<Climb>();
        require(climb.state == TowerConst::TO_WIN, "这一层已经拿下了");
        std::vector<Combatant> party = survivors(Battles::party(company, ids), climb.own);
        // One who has fallen refuses the whole party: of 5 ids with one fallen, 4 survive, and 4
        // is not 5.
        require(party.size() == ids.size(), "已离场的秘书不能上阵");
        Wave wave = waveOn(floorAt(climb.floor));
        wave.enemies = survivors(wave.enemies, climb.enemies);
        server.feature<Battles>().start(
            company, {std::move(party), {wave}, {}, [this](Company& company, const BattleEnd& end) { fought(company, end); }});
    }

    void fought(Company& company, const BattleEnd& end)
    {
        const auto stands = [](const TowerPetInfoData& one) { return one.curHp > 0; };
        // none_of also holds for an empty list, so an end that names nobody leaves the wounds
        // untouched.
        if (std::ranges::none_of(end.secrs, stands) && std::ranges::none_of(end.esecrs, stands))
            return;  // a draw, or it was left
        Climb& climb = company.state<Climb>();
        // Noted before the result is looked at: after a lost fight the enemies stay hurt, and the
        // next party meets them that way.
        climb.own.note(end.secrs);
        climb.enemies.note(end.esecrs);
        if (end.result != BattleConst::WIN) return;
        climb.state = TowerConst::CHEST_WAITS;
        company.did("towerWin");
        company.reached("floor", climb.floor);
        // A tenth of the chest's coins, rounded down, comes on top of the chest: 1255 give 125 now
        // and the full 1255 with the claim.
        server.feature<Battles>().win(company, {.coins = floorAt(climb.floor).coins / 10, .secretaryExp = training_});
    }

    void claimChest(Company& company) const
    {
        Climb& climb = company.state<Climb>();
        require(climb.state == TowerConst::CHEST_WAITS, "现在没有可以领取的宝箱");
        // A copy taken before climbTo() changes the floor; the coins go into the copy, so the
        // shared table stays as it is.
        Goods chest = floorAt(climb.floor).chest;
        chest.insert(chest.begin(), coins(floorAt(climb.floor).coins));
        climb.state = TowerConst::CHEST_CLAIMED;
        // climbTo() sets TO_WIN again, so CHEST_CLAIMED remains just on the top floor.
        if (climb.floor < topFloor()) climbTo(climb, climb.floor + 1);
        company.reward(chest);
        // Tells where the climb is now: after the chest of floor 3 that is floor 4 with TO_WIN.
        company.tell(GC_TOWER_REWARD, climb.stageId(), climb.state);
    }

    std::string desc_;
    int32_t resets_, training_;
    std::vector<Floor> floors_;
};

FEATURE(Tower, "tower")

}  // namespace
