#pragma once
#include <optional>

#include "core/mvc/IController.h"
#include "features/luckydraw/BonusInfoData.h"

// The pools of the lucky draw. They are asked for once a login; from then on the server keeps them current.
class BonusController : public IController {
public:
    static constexpr int32_t BUY_ONE = 1, BUY_TEN = 10;
    struct Purchase {
        int32_t id = 0;
        std::string buyItemName;
        int32_t buyItemNum = 0;
        int32_t buyCostcurrentyType = 0, buyCostCurrenyNum = 0;  // the pool's price, also when the draw was free
    };

    void init() override;
    void destory() override;

    bool isHaveOpenBonusPanel() const { return pools_.has_value(); }
    const std::vector<BonusInfoData>& rewardList() const { return pools_.value(); }  // in the order of the first list
    int32_t freeRemailCnt() const { return freeRemailCnt_; }                         // of the gold draws
    double goldTime() const { return goldTime_; }  // when the next single draw is free, in ms on the server's clock
    double diamondTime() const { return diamondTime_; }

    void draw(const BonusInfoData& pool, int32_t times);
    void drawAgain();
    const Purchase& lastDraw() const { return lastDraw_; }

    void gc_bonus_data_list(const std::vector<BonusInfoData>& pools);  // a later list changes pools, and adds none
    void gc_bonus_buy_list(DrawResult result);

private:
    std::optional<std::vector<BonusInfoData>> pools_;
    double goldTime_ = 0, diamondTime_ = 0;
    int32_t freeRemailCnt_ = 0;
    Purchase lastDraw_;
};
