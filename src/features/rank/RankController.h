#pragma once
#include "core/mvc/IController.h"
#include "features/rank/RankTypeInfoData.h"

// The leaderboards, which the server defines: first their types are asked for, then one board after the other.
class RankController : public IController {
public:
    void destory() override { types_.clear(); }

    void openRankPanel(int32_t subId = -1);  // -1: the first board of the first type
    void updateRankData(int32_t subId);
    void askAgain();
    void chooseType(const RankTypeInfoData& type);  // its first board, if it has one
    void turnPage(int32_t by);                      // from the board that was asked for last: quick taps lead further

    void gc_rank_type_list(std::vector<RankTypeInfoData> types);
    void gc_rank_data_list(const RankBoard& board);

private:
    std::vector<RankTypeInfoData> getSubTypesBySubId(int32_t subId) const;

    std::vector<RankTypeInfoData> types_;
    int32_t subId_ = 0;  // last asked for
};
