#pragma once
#include "model/units.h"

// The boards whose rows open a tip: the first two with the defence, in place of a description.
namespace RankConst {
inline constexpr int32_t ID_101 = 101, ID_102 = 102, ID_201 = 201, ID_202 = 202;
}

// A type of leaderboards, or one board of it.
struct RankTypeInfoData {
    int32_t id = 0;
    std::string name;
    std::vector<RankTypeInfoData> subTypes;
};
inline constexpr auto rankTypeLayout = [](auto& wire, auto& type) {
    wire(type.id, type.name);
    wire.list(type.subTypes, [](auto& wire, auto& board) { wire(board.id, board.name); });
};

struct RankBoard {
    int32_t subId = 0;
    std::string desc;           // "{0}" stands for a row's descParam
    int32_t isDisplaySelf = 0;  // 1 shows the player's own row:
    int32_t curRank = 0;        // its place, or -1,
    int32_t score = 0;          // the places gained since yesterday,
    int32_t descParam = 0;      // and its value
    std::vector<CompanyInfoData> ranks;
};
inline constexpr auto rankBoardLayout = [](auto& wire, auto& board) {
    wire(board.subId, board.desc, board.isDisplaySelf, board.curRank, board.score, board.descParam);
    wire.list(board.ranks, rankingLayout);
};
