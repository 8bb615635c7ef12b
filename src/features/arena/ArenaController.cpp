/*
 * Passes the arena's answers to their screens, and keeps an answer that was requested before a
 * save from overwriting the defence just saved. ask() counts the requests for the state,
 * saveDefence() marks those still on their way as outdated, and gc_arena_data_list() counts both
 * numbers down. This relies on the answers coming in the order of the requests.
 */
#include "features/arena/ArenaController.h"

#include "core/mvc/registry.h"
#include "features/arena/ArenaBaseView.h"
#include "features/arena/ArenaMessage.h"
#include "features/arena/ArenaReplayView.h"
#include "features/arena/ArenaRuleView.h"
#include "features/battle/BattleControler.h"
#include "features/party/ArenaSetPartyView.h"
#include "features/pve/BattleSecrData.h"
#include "features/secr/SecrController.h"

DEFINE_CONTROLLER(arena, ArenaController)

void ArenaController::init()
{
    // Requests from before the new login are no longer waited for. Old counts would make fresh
    // answers look outdated.
    Core::subscribeNotification(NotificationConst::BACK_CONNECT_LOGIN, {this, [this] { onTheWay_ = outdated_ = 0; }});
}

// For requests that gc_arena_data_list() answers; others would leave the count too high.
void ArenaController::ask(void (*forState)())
{
    ++onTheWay_;
    forState();
}

void ArenaController::mayHaveRefused()
{
    onTheWay_ = std::max(onTheWay_ - 1, 0);
    // A refused request brings no state, so it leaves the count. More outdated answers than
    // awaited ones would make a later, fresh one be ignored.
    outdated_ = std::min(outdated_, onTheWay_);
}

void ArenaController::saveDefence()
{
    // With two requests on their way this becomes 2: the next two answers leave the defence alone,
    // and the third may set it again.
    outdated_ = onTheWay_;
    ArenaCGMessage::CG_ARENA_DEPLOY(Controller::secr().battleSecrData(BattleConst::TYPE_ARENA_DEFEND).idsBySlot());
}

void ArenaController::gc_arena_data_list(int32_t curRank, int32_t, int32_t vsCurCnt, int32_t total, Long vsCd,
                                         const std::vector<Long>& secrIds, std::vector<CompanyInfoData> companys)
{
    vsTotalCnt = total;
    // State that comes without a request must not push the count below 0.
    if (onTheWay_ > 0) --onTheWay_;
    const bool isOutdated = outdated_ > 0;
    if (isOutdated) --outdated_;
    // An outdated answer loses just its defence; its rank, tries and opponents are still shown.
    if (!isOutdated && !View::pveDeploy().isActive()) setDefence(secrIds);
    std::ranges::stable_sort(companys, {}, &CompanyInfoData::rank);
    View::arenaView().updateData(curRank, vsCurCnt, vsCd, companys);
}

void ArenaController::setDefence(const std::vector<Long>& bySlot)
{
    BattleSecrData& defence = Controller::secr().battleSecrData(BattleConst::TYPE_ARENA_DEFEND);
    defence.clear();
    // An id of zero is an empty slot, and those behind it keep their places: 7, 0, 9 puts 7 into
    // slot 0 and 9 into slot 2. Ids beyond the last slot are dropped.
    for (int32_t slot = 0; slot < std::min(int32_t(bySlot.size()), BattleSecrData::BATTLE_SECRETARY_NUM); ++slot)
        if (!bySlot[slot].isZero()) defence.addBattleSecrPos(bySlot[slot], slot);
}

void ArenaController::gc_arena_report_list(const std::vector<ArenaRecordInfoData>& records)
{
    View::arenaReplay().updateReportList(records);
}

// The record names its own place and music.
void ArenaController::gc_arena_report(const std::string&, const std::string&, const Bytes& battleReport)
{
    Controller::battle().playBattleReport(battleReport);
}

void ArenaController::gc_arena_rule(int32_t curRank, int32_t maxRank, int32_t hasReward,
                                    std::vector<ActivityRewardInfoData> arenaRewards)
{
    View::arenaRule().gc_arena_rule({curRank, maxRank, hasReward, std::move(arenaRewards)});
}
