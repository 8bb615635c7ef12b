/*
 * Builds battles without a game server: a fixed one in sampleBattle and one drawn from bytes in
 * randomBattle. The fixed one takes its units from sampleUnit and then adds strengths, skills and
 * buffs. The random one lets Dice walk through stageBattleLayout and afterwards gives each pet the
 * attributes of a sampleUnit. The code that sets attributes relies on sampleUnit's order, in which
 * the entry for a key stands at key - HP_MAX.
 */
#include "devkit/server/sampleBattle.h"

#include "model/PlayerConst.h"

namespace {

// What all skills of the sample share.
PveSkillInfoData skill(int32_t id, int32_t priority, int32_t cooldown)
{
    PveSkillInfoData skill;
    skill.id = id;
    skill.level = 10;
    skill.worldCd = 1500;
    skill.selfCd = cooldown;
    // Half of the cooldown, so the blow begins with 1000 and the ultimate with 5000.
    skill.initialCd = cooldown / 2;
    skill.skillBreak = 1;
    skill.priority = priority;
    skill.aDmgRate = 1;
    skill.mDmgRate = 0.5;
    skill.hits = 1;
    skill.hitsInterval = "0.3";
    skill.hurtlag = 0.2f;
    skill.bulletSpeed = 40;
    skill.castRes = "atk";
    skill.shootRes = "atk2";
    skill.bulletEffect = "Skill_1|fly";
    skill.hitEffect = "Skill_1|hit";
    skill.hurteffect = "Skill_1|hurt";
    skill.shootSound = "shoot_" + std::to_string(id) + ".mp3";
    return skill;
}

// The ids are the unit's number followed by 1 to 4, so unit 12 has 121 to 124 and no two units
// share one. sampleBattle picks from the result by position, so the order matters.
std::vector<PveSkillInfoData> skills(int32_t unit)
{
    PveSkillInfoData blow = skill(unit * 10 + 1, 1, 2000);
    blow.mpAdd = 150;

    PveSkillInfoData volley = skill(unit * 10 + 2, 2, 7000);
    volley.scope = 2;
    volley.choose = 2;
    volley.hits = 3;
    // One part between commas for each of the three hits.
    volley.hitsInterval = "0.3,0.2_0.5,0.2_0.5";
    volley.bulletTrack = "20,-80|60,-40";
    volley.otherBreak = 1;

    PveSkillInfoData healing = skill(unit * 10 + 3, 3, 12000);
    healing.camp = 1;
    healing.choose = 3;
    healing.dmgType = 1;

    PveSkillInfoData ultimate = skill(unit * 10 + 4, 4, 10000);
    ultimate.scope = 4;
    ultimate.manual = 1;
    // As much as the MP_MAX that sampleUnit gives, so it takes a full bar.
    ultimate.mpUse = 1000;
    ultimate.aDmgRate = 2;
    ultimate.bulletHit = 4;
    ultimate.cutinplay = "cutin_1";
    return {blow, volley, healing, ultimate};
}

PveBuffInfoData buff(int32_t skillId, int32_t type1, int32_t type2, double strength, int32_t seconds)
{
    PveBuffInfoData buff;
    buff.skillId = skillId;
    buff.buffId = skillId * 10;
    buff.buffCamp = 3;
    buff.buffBase = strength;
    buff.buffLast = seconds;
    buff.type1 = type1;
    buff.type2 = type2;
    buff.effectId = "Buff_" + std::to_string(type2) + "|loop";
    buff.stack = 1;
    return buff;
}

// Goes through the layouts of the battle message like a reader, and fills their fields.
class Dice {
public:
    explicit Dice(std::span<const uint8_t> bytes) : bytes_(bytes) {}

    // Draws the fields from left to right, by the overload for their type. These take references
    // that allow no conversion, so a layout with a field of another type does not compile.
    template <class... Fields> void operator()(Fields&... fields) { (draw(fields), ...); }
    // Makes 0 to 7 records and hands itself to their layout, which may contain further lists.
    template <class Record, class Layout> void list(std::vector<Record>& records, Layout layout)
    {
        records.resize(next() % 8);
        for (Record& record : records) layout(*this, record);
    }

private:
    uint8_t next()
    {
        // Without bytes every draw is 0, which leaves numbers zero, texts empty and lists without
        // records. Otherwise the bytes go round, and at_ has already moved on when the turn is
        // counted: with four bytes, draws one to three are unchanged, four to seven get 31 more
        // and eight to eleven 62, modulo 256.
        if (bytes_.empty()) return 0;
        uint8_t byte = bytes_[at_++ % bytes_.size()];
        return uint8_t(byte + at_ / bytes_.size() * 31);  // another turn, other fields
    }
    void draw(int32_t& field)
    {
        static constexpr int32_t rare[] = {-1, 100, 1000, 4020, 4021, 4035, 4049, 90000, INT32_MAX, INT32_MIN};
        uint8_t byte = next();
        // Seven bytes in eight give 0 to 7, the others a rare value: 228 gives rare[8], which is
        // INT32_MAX.
        field = byte < 224 ? byte % 8 : rare[byte % std::size(rare)];
    }
    void draw(double& field)
    {
        // 100 stands here twice to come up twice as often.
        static constexpr double common[] = {0, 1, 0.2f, 100, 100, 500, 1000, 5000, -100, NaN};
        field = common[next() % std::size(common)];
    }
    void draw(std::string& field)
    {
        static constexpr const char* texts[] = {"", "", "1", "0.3,0.2_0.5", "20,-80|60,-40", "cutin_1", "atk", "x|y"};
        field = texts[next() % std::size(texts)];
    }
    void draw(Long& field) { field = Long(0, next() % 8u); }

    std::span<const uint8_t> bytes_;
    size_t at_ = 0;
};

}  // namespace

StageBattle randomBattle(std::span<const uint8_t> bytes)
{
    StageBattle battle;
    Dice dice(bytes);
    stageBattleLayout(dice, battle);
    auto equip = [](std::vector<PvePetInfoData>& pets) {
        for (PvePetInfoData& pet : pets) {
            // The list may have been drawn empty, but a pet gets at least one record here.
            if (pet.basePet.empty()) pet.basePet.emplace_back();
            auto props = sampleUnit(0, 5000).petBProps;  // drawn ones replace these
            pet.petBProps.insert(pet.petBProps.begin(), props.begin(), props.end());
        }
    };
    equip(battle.secrs);
    for (PveWaveInfoData& wave : battle.waves) equip(wave.pets);
    return battle;
}

PvePetInfoData sampleUnit(int32_t locate, double health)
{
    using namespace PlayerConst;
    PveCharterInfoData unit;
    unit.name = "Unit " + std::to_string(locate + 1);
    unit.level = 30;
    unit.icon = "char_" + std::to_string(locate);
    unit.quality = 3;
    unit.star = 2;
    unit.res = "Role_" + std::to_string(locate);
    unit.scale = "1";
    unit.locate = locate;
    PvePetInfoData pet;
    pet.basePet = {unit};
    // One entry for each key without a gap, so that a key's index is key - HP_MAX. Keys given to
    // set must lie in this range, as the index is not checked.
    for (int32_t key = HP_MAX; key <= HP_INIT; ++key) pet.petBProps.push_back({key, 0});
    auto set = [&](int32_t key, double value) { pet.petBProps[size_t(key - HP_MAX)].value = value; };
    set(HP_MAX, health);
    set(HP_INIT, health);
    set(MP_MAX, 1000);
    for (int32_t percent : {ADM, MDM, HEL, HELL, CDRP}) set(percent, 100);
    return pet;
}

StageBattle sampleBattle(double health)
{
    using namespace PlayerConst;
    StageBattle battle;
    PveWaveInfoData& wave = battle.waves.emplace_back();
    wave.bg = "Map_1";
    wave.music = "Battle.mp3";
    wave.monsterDpsRate = wave.monsterHpRate = wave.bossSizeRate = wave.bossDamageRate = wave.bossHpRate = 100;
    wave.bossPosition = -1;
    wave.timeLimit = 90000;
    for (int32_t i = 0; i < 12; ++i) {
        // Both sides fill the places 0 to 5, so names and icons occur twice; only the ids, 1 to
        // 12, tell all units apart.
        PvePetInfoData pet = sampleUnit(i % 6, health);
        pet.basePet.front().id = Long(0, uint32_t(i + 1));
        const std::pair<int32_t, double> strengths[] = {{ATK, 800 + 10 * i}, {DEF, 300},  {MAG, 500}, {MDF, 200},
                                                        {ACRI, 120},         {ACRIR, 60}, {HIT, 90},  {DODGE_NEW, 100},
                                                        {MPI, 50},           {LFS, 20},   {BRBP, 2}};
        for (auto [key, value] : strengths) pet.petBProps[size_t(key - HP_MAX)].value = value;
        pet.sis = skills(i + 1);
        // The volley's and the healing's buffs, by their positions in skills(). For the first unit
        // these are skills 12 and 13, with buffs 120 and 130.
        pet.buffs1 = {buff(pet.sis[1].id, 3, 5, 1, 1), buff(pet.sis[2].id, 0, 0, 200, 4)};
        (i < 6 ? battle.secrs : wave.pets).push_back(pet);
    }
    return battle;
}
