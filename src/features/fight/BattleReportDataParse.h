#pragma once
#include <array>
#include <optional>
#include <span>

#include "features/fight/FighterData.h"
#include "features/fight/recordKeys.h"
#include "model/stageBattle.h"

class Battle;

// One recorded event: its tick, what it is (RecordKeys), and the arguments.
struct RecordInfo {
    int32_t f = 0, a1 = 0;
    Value a2;

    int32_t globalPos() const;  // of whom it tells
};

// What a fighter has dealt, for the damage statistics.
struct DataCompare {
    PveCharterInfoData unit;
    int32_t row = 0;
    double totalHurt = 0;
};

// The result as the result screens show it. A record keeps the first three.
struct RecordResultInfo {
    int32_t type = 0;
    std::string stageName;
    int32_t result = 0;  // WIN, LOSE or DRAW
    int32_t stars = 0;
    int32_t campanyExp = 0, moneyReward = 0, heroexpReward = 0;
    std::vector<PveCharterUpdateInfoData> secrs;
    std::vector<PveItemInfoData> dropItems;
    std::vector<DataCompare> dataComparePets1, dataComparePets2;
};

// A record of a battle, enough to show it again without fighting it again: JSON under zlib.
struct BattleReportDataParse {
    static constexpr size_t maxBytes = 32767;  // what the messages can carry

    // The record of a battle that is over. One that is too long loses what a replay never shows, then its end.
    static Bytes getReportBinary(const Battle& battle, const CompanyInfoData& company1,
                                 const std::optional<CompanyInfoData>& company2);

    // Nothing when the bytes are no record. They come from another player's client: who has no slot is
    // left out, and so is what happened to nobody, or long after the time was up.
    static std::optional<BattleReportDataParse> analysisBattleReport(std::span<const uint8_t> bytes);
    static std::string textOf(const Value& stored);  // empty when it is longer than any name or track

    Bytes reportObj;  // what this was read from
    int32_t battleType = 0;
    int32_t timeLimit = 0;  // ms
    CompanyInfoData company1, company2;
    std::string map, music;
    std::vector<std::vector<FighterData>> team1, team2;   // one line-up of the attacker, one of the defender for each wave
    std::vector<std::vector<RecordInfo>> recordInfoList;  // by wave from 1
    std::optional<RecordResultInfo> resultInfo;
    std::array<std::vector<double>, 2> dataCompares;  // the damage that each slot has dealt
};

std::vector<DataCompare> compareData(const Battle& battle, int32_t camp);
