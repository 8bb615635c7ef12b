/*
 * Asks the server for leaderboards in two steps: first the list of types, whose arrival opens the
 * panel and triggers the request for a board, then one board at a time. subId_ follows the
 * request, not the answer, so paging and repeated requests work without waiting for the server.
 */
#include "features/rank/RankController.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "features/rank/RankMessage.h"
#include "features/rank/RankingBaseView.h"

DEFINE_CONTROLLER(rank, RankController)

void RankController::openRankPanel(int32_t subId)
{
    subId_ = subId;
    RankCGMessage::CG_RANK_TYPE_LIST();
}

void RankController::updateRankData(int32_t subId)
{
    subId_ = subId;
    Log::debug("==_subId==" + std::to_string(subId));
    RankCGMessage::CG_RANK_DATA_LIST(subId);
}

void RankController::askAgain()
{
    if (subId_ != -1) updateRankData(subId_);
}

void RankController::chooseType(const RankTypeInfoData& type)
{
    if (!type.subTypes.empty()) updateRankData(type.subTypes.front().id);
}

void RankController::turnPage(int32_t by)
{
    // Paging stays among the boards of one type. With boards 11, 12, 13 and 12 asked for last, +1
    // leads to index 2; another +1 is clamped to 2 and asks for 13 again.
    const std::vector<RankTypeInfoData> boards = getSubTypesBySubId(subId_);
    if (boards.empty()) return;
    const auto page = std::ranges::find(boards, subId_, &RankTypeInfoData::id) - boards.begin();
    updateRankData(boards[size_t(std::clamp<ptrdiff_t>(page + by, 0, std::ssize(boards) - 1))].id);
}

void RankController::gc_rank_type_list(std::vector<RankTypeInfoData> types)
{
    types_ = std::move(types);
    if (!View::rankingBaseView().openAnyway()) return;
    View::rankingBaseView().updateGList(types_);
    if (subId_ != -1)
        updateRankData(subId_);
    else if (!types_.empty())
        chooseType(types_.front());
}

void RankController::gc_rank_data_list(const RankBoard& board)
{
    if (View::rankingBaseView().openAnyway()) View::rankingBaseView().updateRList(board, getSubTypesBySubId(board.subId));
}

std::vector<RankTypeInfoData> RankController::getSubTypesBySubId(int32_t subId) const
{
    // Searched from the back: a board listed under two types belongs to the later one.
    for (auto type = types_.rbegin(); type != types_.rend(); ++type)
        if (std::ranges::count(type->subTypes, subId, &RankTypeInfoData::id) > 0) return type->subTypes;
    return {};
}
