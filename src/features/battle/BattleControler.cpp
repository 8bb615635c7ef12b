/*
 * Carries a battle from request to result through state that each stage leaves for the next. A
 * request records the type, line-up and earlier experience; gc_stage_battle uses the type and
 * line-up to start the fight, and gc_stage_battle_win adds the rewards and announces the outcome.
 * An arena attack is computed at once in fightInArena and reported to the server, and
 * playBattleReport then shows its record. Its rewards may come before or during that replay, and
 * curPVPBattleResult, awaitsRewards_ and arenaOutcome_ together cover both orders.
 */
#include "features/battle/BattleControler.h"

#include "core/alert/Alert.h"
#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/sys/Global.h"
#include "core/utils/TimeManager.h"
#include "engine/base/random.h"
#include "features/arena/ArenaBaseView.h"
#include "features/arena/ArenaMessage.h"
#include "features/battle/BattleReportView.h"
#include "features/battle/BattleView.h"
#include "features/fight/arena.h"
#include "features/platform/Analytics.h"
#include "features/platform/MemoryModeManager.h"
#include "features/player/HumanController.h"
#include "features/pve/BattleSecrData.h"
#include "features/pve/PveController.h"
#include "features/pve/PveMessage.h"
#include "features/secr/SecrController.h"
#include "features/tower/TowerEnemyData.h"
#include "features/tower/TowerMessage.h"
#include "features/town/FunctionList.h"

using namespace BattleConst;

DEFINE_CONTROLLER(battle, BattleControler)

void BattleControler::destory()
{
    battleType = TYPE_PVE;
    deployType_ = 0;
    preSecrExpDict_.clear();
    arenaOutcome_ = {};
    expectReport(CAMP_PART1);
}

void BattleControler::ask(int32_t type, int32_t deployType)
{
    Alert::wait();
    battleType = type;
    deployType_ = deployType;
    preSecrExpDict_.clear();
    // Experience has to be noted before the fight, because the result shows it beside the new
    // value. Secretaries without a position in this line-up are left out.
    for (const Value& secretary : Controller::secr().haveSecrList()) {
        const Long id = secretary[SecrConst::ID].id();
        if (Controller::secr().battleSecrData(type).getSecretaryPosbyId(id) >= 0)
            preSecrExpDict_[id] = secretary[SecrConst::EXP].integer();
    }
}

void BattleControler::CG_STAGE_BATTLE(int32_t type, int32_t stageId, const std::vector<Long>& secrs)
{
    ask(type, TYPE_PVE);
    PveCGMessage::CG_STAGE_BATTLE(FunctionList::functionID, stageId, secrs);
    if (type == TYPE_PVE) Analytics::stage_begin(toText(Controller::pve().stageId));
}

void BattleControler::CG_TOWER_START(int32_t type, int32_t, const std::vector<Long>& secrs)
{
    ask(type, TYPE_TOWER);
    TowerCGMessage::CG_TOWER_START(secrs);
}

void BattleControler::CG_ARENA_START(int32_t, Long companyID, int32_t rank)
{
    std::vector<Long> secrs;
    for (const Value& member : Controller::secr().battleSecrData(TYPE_ARENA).getBattleSecrList())
        secrs.push_back(member[SecrConst::ID].id());
    ask(TYPE_ARENA, TYPE_ARENA);
    ArenaCGMessage::CG_ARENA_START(companyID, secrs, rank);
}

// Does not go through ask: no waiting box is shown, and deployType_ and the noted experience stay
// as they were.
void BattleControler::CG_GUIDE_WAVES(const std::vector<int32_t>& waves)
{
    battleType = TYPE_GUIDE_BATTLE;
    PveCGMessage::CG_GUIDE_WAVES(waves);
}

BattleSettings BattleControler::settingsOfPlayer(BattleSettings settings)
{
    settings.playCutIn = MemoryModeManager::PLAYCUTIN();
    settings.hurtBreak = orNothing(toNumber(Controller::human().getConst(PlayerConst::BATTLE_HURTBREAK)));
    settings.pbpis = Controller::secr().pbpis;
    settings.miss = getLang("miss");
    settings.immune = getLang("immune");
    settings.offset = offset(Global::WIN_WIDTH, Global::WIN_HEIGHT);
    // The factor is 2 to the power 53, up to which a double holds every whole number exactly, so
    // the conversion loses nothing.
    settings.seed = uint64_t(engine::randomReal() * 0x1p53);  // a run with a seed has the same fights
    return settings;
}

void BattleControler::gc_stage_battle(std::vector<PvePetInfoData> secrs, std::vector<PveWaveInfoData> waves)
{
    // ownSlot refers to this local, so whoever receives it may use it during this call but must
    // not keep it.
    const StageBattle message{std::move(secrs), std::move(waves)};
    // A battle that nobody asked for has no line-up: it stands as it was sent.
    const auto ownSlot = [&message, deployType = std::exchange(deployType_, 0)](Long id) {
        // The exchange above has already put deployType_ back to 0, so one request serves one
        // answer. With a line-up the player's current positions count; without one, the locate of
        // the pet's last basePet entry does, and -1 means the id was not found.
        if (deployType != 0) return Controller::secr().battleSecrData(deployType).getSecretaryPosbyId(id);
        for (const PvePetInfoData& pet : message.secrs)
            if (!pet.basePet.empty() && pet.basePet.back().id == id) return pet.basePet.back().locate;
        return -1;
    };
    // The arena branches off before the waiting box is closed, so the box stays up while the fight
    // is computed.
    if (battleType == TYPE_ARENA) return fightInArena(message, ownSlot);

    Alert::close();
    BattleData data = getBattleData(message, battleType, ownSlot, Controller::secr().pbpis);
    if (battleType == TYPE_GUIDE_BATTLE)
        View::battle().setGuideBattleData(battleType, std::move(data.waves));
    else
        View::battle().setPVEBattleData(battleType, std::move(data.myRoles), std::move(data.waves));
    View::battle().show();
}

void BattleControler::fightInArena(const StageBattle& message, const std::function<int32_t(Long)>& ownSlot)
{
    const CompanyInfoData attacker = Controller::human().company();
    // Has to come before the outcome is stored: it also clears curPVPBattleResult and
    // awaitsRewards_, so a result left from an earlier attack cannot end this one's replay. The
    // player attacks, hence the first camp.
    expectReport(CAMP_PART1);
    TimeManager::begin("pvp");
    const auto fought = fightArena(message, ownSlot, attacker, View::arenaView().curChanageCompanyData, settingsOfPlayer({}));
    TimeManager::end("pvp", "生成战报用时:");
    // Without a fight nothing is sent to the server, so no record will come to close the waiting
    // box.
    if (!fought) return Alert::close();
    Log::info("arena: ticks and winner", fought->ticks, fought->result);
    arenaOutcome_ = {.type = TYPE_ARENA, .result = fought->result, .stars = fought->stars};
    // After a win the replay may start before the rewards are here. This flag lets
    // playBattleReport use arenaOutcome_ in the meantime.
    awaitsRewards_ = fought->result == WIN;
    Data::whenInPlay([] { Alert::wait(); });  // until its record comes
    ArenaCGMessage::CG_ARENA_RESULT(fought->result, fought->reportBytes, 0, 0);
    // A loss is told right away instead of waiting for gc_stage_battle_win.
    if (fought->result == LOSE) tellResult({.type = TYPE_ARENA, .result = LOSE, .campanyExp = -1});
}

void BattleControler::gc_stage_battle_win(int32_t expReward, int32_t moneyReward, int32_t heroexpReward,
                                          std::vector<PveCharterUpdateInfoData> secrs)
{
    if (battleType == TYPE_PVE) Analytics::stage_complete(toText(Controller::pve().stageId));
    // An arena fight has no battle screen to ask, so its outcome was kept by fightInArena. For the
    // other types the battle screen must still hold the finished fight when this runs.
    RecordResultInfo record = arenaOutcome_;
    if (battleType != TYPE_ARENA)
        record = {.type = battleType,
                  .stageName = Controller::pve().name,
                  .result = View::battle().victoryCampPart(),
                  .stars = View::battle().getStarCnt()};
    // The subtraction is done in 64 bits, so it cannot overflow.
    if (battleType == TYPE_TOWER)  // a floor has no stage detail to name it
        record.stageName = getLang("tower_floorName", {int64_t(Controller::pve().stageCur) - TowerConst::FLOOR_ID_BASE});
    record.campanyExp = expReward;
    record.moneyReward = moneyReward;
    record.heroexpReward = heroexpReward;
    record.secrs = std::move(secrs);
    // Secretaries that were not noted before the battle count from 0. Testing first keeps the
    // lookup from inserting an entry.
    for (PveCharterUpdateInfoData& update : record.secrs)
        update.preExp = preSecrExpDict_.contains(update.id) ? preSecrExpDict_[update.id] : 0;
    tellResult(std::move(record));
}

void BattleControler::tellResult(RecordResultInfo record)
{
    // A running replay of the player's own attack takes the record itself. Otherwise it is kept
    // for the replay still to come. The notification goes out in both cases, and last, because it
    // moves the record away.
    if (record.type == TYPE_ARENA && !View::battleReportPlayView().rewarded(record)) curPVPBattleResult = record;
    Core::sendNotification(NotificationConst::BATTLE_GC_RESULT, Value::of(std::move(record)));
}

void BattleControler::expectReport(int32_t ownCamp)
{
    reportCamp_ = ownCamp;
    curPVPBattleResult.reset();
    awaitsRewards_ = false;
}

void BattleControler::playBattleReport(const Bytes& reportObj)
{
    Alert::close();
    // Taking the result out means a later replay does not end in it again.
    std::optional<RecordResultInfo> result = std::exchange(curPVPBattleResult, std::nullopt);
    // The exchange stands first so that the flag is cleared even when a result is there. Rewards
    // already here: the full result is used. Still on their way: arenaOutcome_ stands in until
    // rewarded() replaces it. Neither: the replay gets no result and ends in the arena's menu.
    if (std::exchange(awaitsRewards_, false) && !result) result = arenaOutcome_;  // they come while it plays
    View::battleReportPlayView().setBattleReport(reportObj, reportCamp_, std::move(result));
    View::battleReportPlayView().show();
}
