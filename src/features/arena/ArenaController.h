#pragma once
#include "core/mvc/IController.h"
#include "features/arena/ArenaRecordInfoData.h"
#include "model/items.h"
#include "model/units.h"

// Hands what the server says of the arena to its screens. The defence goes into the store's formation.
class ArenaController : public IController {
public:
    void init() override;
    void destory() override { vsTotalCnt = onTheWay_ = outdated_ = 0; }
    void mayHaveRefused() override;

    // An answer that was on its way when the player saved the defence still holds the old one.
    void ask(void (*forState)());
    void saveDefence();

    void gc_arena_data_list(int32_t curRank, int32_t maxRank, int32_t vsCurCnt, int32_t total, Long vsCd,
                            const std::vector<Long>& secrIds, std::vector<CompanyInfoData> companys);
    void gc_arena_report_list(const std::vector<ArenaRecordInfoData>& records);
    void gc_arena_report(const std::string& bg, const std::string& music, const Bytes& battleReport);
    void gc_arena_rule(int32_t curRank, int32_t maxRank, int32_t hasReward, std::vector<ActivityRewardInfoData> arenaRewards);

    int32_t vsTotalCnt = 0;  // tries a day

private:
    void setDefence(const std::vector<Long>& bySlot);

    int32_t onTheWay_ = 0, outdated_ = 0;
};
