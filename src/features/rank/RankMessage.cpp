/*
 * Routes the two leaderboard answers to RankController, each read by the layout of its data.
 */
#include "features/rank/RankMessage.h"

#include "features/rank/RankController.h"

DEFINE_MESSAGES(RankGCMessage)
{
    hear(MessageType::GC_RANK_TYPE_LIST, &RankController::gc_rank_type_list, rankTypeLayout);
    hear(MessageType::GC_RANK_DATA_LIST, &RankController::gc_rank_data_list, rankBoardLayout);
}
