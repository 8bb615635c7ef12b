#pragma once
#include "devkit/server/Feature.h"
#include "model/stageBattle.h"

// One who fights, on either side.
struct Combatant {
    Secretary secretary;                    // an enemy's id is different from all others of its battle
    int32_t slot = 0;                       // 0 to 2 in front, 3 to 5 behind
    std::optional<int32_t> health, energy;  // at the start; only the tower's battles heed the health
};

// In a world file; all but `enemies` may be left out. Rates are percents, "-" leaves a slot empty:
//
//     <wave id="10101" enemies="rocco drake - zero" level="12" star="2" quality="1" energy="0" bg="…" music="…" seconds="90"
//           health="100" damage="100" boss="1" bossHealth="200" bossDamage="120" bossSize="125"/>
struct Wave : PveWaveInfoData {
    Wave();  // with the usual place, music, time and rates, and no boss
    std::vector<Combatant> enemies;
};

// What the client tells of a battle that is over. Who leaves has lost.
struct BattleEnd {
    int32_t result = 0;  // BattleConst; the tower tells a draw as a win in which all health is 0
    int32_t stars = 0;
    std::vector<TowerPetInfoData> secrs, esecrs;  // in the tower
};

struct Encounter {
    std::vector<Combatant> party;  // none in the tutorial, whose first wave is the player's side
    std::vector<Wave> waves;
    Goods drops;                                            // items and coins, shared out among the enemies; given by win()
    std::function<void(Company&, const BattleEnd&)> ended;  // at most once; the arena's and the tutorial's tell no end
};

struct Spoils {
    int32_t companyExp = 0, coins = 0;
    int32_t secretaryExp = 0;  // for each of the party
};

// Every battle begins and is won through this: campaign, halls, tower, arena and tutorial.
//
//     Battles& battles = server.feature<Battles>();
//     battles.start(company, {battles.party(company, ids), stage.waves, drops, [&](Company& company, const BattleEnd& end) {
//         if (end.result == BattleConst::WIN) battles.win(company, {12, 300, 40});
//     }});
class Battles : public Feature {
public:
    Battles(DevServer& server, const Element& world);

    // These two need only the catalogue, so a feature's constructor can call them. The <wave>s of an element; one that has
    // no `bg`, `music`, `level`, `star` or `quality` takes the element's.
    static std::vector<Wave> readWaves(const Catalogue& catalogue, const Element& stage);
    static Wave waveOf(const std::vector<const Secretary*>& bySlot);  // another company's party; null leaves a slot empty

    static std::vector<Combatant> party(Company& company,
                                        const std::vector<Long>& ids);  // one to six who are hired, or a Refusal
    StageBattle message(const Encounter& encounter) const;

    void start(Company& company, Encounter encounter);  // sends the message; a battle that was not over is forgotten
    void win(Company& company, const Spoils& spoils);   // gives these and the drops of its last battle, and tells the win

private:
    struct Art;  // one skill, as it is fought with
    void readArts(const Element& world);
    void offerTrials(const Element& world);  // the console's battles
    PvePetInfoData fighter(const Combatant& combatant) const;

    double pace_;
    Attributes everybody_;                                             // added in a fight
    std::map<int32_t, std::vector<std::shared_ptr<const Art>>> arts_;  // by person
};
