#pragma once
#include <string>
#include <vector>

#include "core/net/Wire.h"

// Items and rewards, as many messages tell them. Each message sends its own choice of the fields; what
// it does not send keeps its default.

// Where an item drops, who uses it, or what is made of it.
struct DescSimpleInfoData {
    std::string icon, name;
    int32_t qualityOrType = 0;  // of a stage: 1 normal, 2 elite
    int32_t chapterId = 0, stageId = 0;
    int32_t stageCntMax = 0, stageCntCur = 0;  // runs a day, 0 without limit, and those left today
    int32_t type = 0;
    int32_t isOpen = 0;
    int32_t secrType = 0;
};
inline Value identityOf(const DescSimpleInfoData& source) { return source.stageId; }
inline constexpr auto sourceStageLayout = [](auto& wire, auto& stage) {
    wire(stage.icon, stage.name, stage.qualityOrType, stage.chapterId, stage.stageId, stage.stageCntMax, stage.stageCntCur,
         stage.type, stage.isOpen);
};
inline constexpr auto usingSecretaryLayout = [](auto& wire, auto& secretary) {
    wire(secretary.icon, secretary.name, secretary.qualityOrType, secretary.secrType);
};
inline constexpr auto madeItemLayout = [](auto& wire, auto& item) { wire(item.icon, item.name, item.qualityOrType); };

// An item that the player owns, or a kind of item shown elsewhere.
struct ItemInfoData {
    int32_t id = 0;    // the kind
    std::string uuid;  // the owned one
    std::string name, icon;
    int32_t ownCnt = 0;
    int32_t itemType = 0;  // ItemConst
    int32_t unlockLevel = 0;
    std::string desc;
    int32_t sellPriceType = 0, sellPrice = 0;  // the types are CurrencyConst
    int32_t buypricetype = 0, buybaseprice = 0;
    int32_t canSell = 0;
    int32_t quality = 0;
    int32_t useGetType = 0;  // how it is used: 0 at once, 3 on a secretary
    int32_t useGetNum = 0;   // gained by each use
    std::vector<DescSimpleInfoData> stageSis, secrSis, itemSis;
    std::string shopSis;      // where it is sold, instead of the stages
    int32_t sctype = 0;       // its state in a secretary's slot, SecrConst
    int32_t reqCnt = 0;       // how many a recipe or a rank-up needs
    int32_t combineId = 0;    // the kind that it compounds into
    int32_t enhProgress = 0;  // enchantment it has, and that one gives as material
    int32_t enhValuePer = 0;
};
inline Value identityOf(const ItemInfoData& item) { return item.uuid.empty() ? Value(item.id) : Value(item.uuid); }
inline constexpr auto itemLayout = [](auto& wire, auto& item) {
    wire(item.id, item.uuid, item.name, item.icon, item.ownCnt, item.itemType, item.unlockLevel, item.desc, item.sellPriceType,
         item.sellPrice, item.buypricetype, item.buybaseprice, item.canSell, item.quality, item.useGetType, item.useGetNum);
    wire.list(item.stageSis, sourceStageLayout);
    wire.list(item.secrSis, usingSecretaryLayout);
    wire.list(item.itemSis, madeItemLayout);
    wire(item.shopSis, item.sctype, item.reqCnt, item.combineId, item.enhValuePer);
};
inline constexpr auto secretaryItemLayout = [](auto& wire, auto& item) {
    wire(item.id, item.uuid, item.name, item.icon, item.ownCnt, item.itemType, item.unlockLevel, item.desc, item.sellPriceType,
         item.sellPrice, item.buypricetype, item.buybaseprice, item.canSell, item.quality, item.useGetType, item.useGetNum);
    wire.list(item.stageSis, sourceStageLayout);
    wire.list(item.itemSis, madeItemLayout);
    wire(item.shopSis, item.sctype, item.reqCnt, item.combineId, item.enhProgress);
};
inline constexpr auto shortItemLayout = [](auto& wire, auto& item) {
    wire(item.id, item.uuid, item.name, item.icon, item.ownCnt, item.itemType, item.unlockLevel, item.desc, item.sellPriceType,
         item.sellPrice, item.canSell, item.quality, item.useGetType, item.useGetNum);
};

// A reward, a price, or a task's target.
struct RewardSimpleInfoData {
    int32_t type = 0;  // CurrencyConst; of a target: 1 a stage, 2 a town function, 3 a button of the bottom bar, ...
    int32_t val = 0;   // which item, secretary or target
    std::string icon;
    int32_t cnt = 0;
    int32_t vipLevel = 0;  // of a day's gift, from which it counts double; else the item's quality
    std::string name;
    int32_t otype = 0, ocnt = 0;  // stars and level of a secretary
    int32_t shopType = 0;         // its quality; of a guild visit the price's currency, -1 when free
    int32_t shopCnt = 0;
};
inline constexpr auto rewardLayout = [](auto& wire, auto& reward) {
    wire(reward.type, reward.val, reward.icon, reward.cnt, reward.vipLevel, reward.name);
};
inline constexpr auto taskRewardLayout = [](auto& wire, auto& reward) {
    wire(reward.type, reward.val, reward.icon, reward.cnt, reward.vipLevel);
};
inline constexpr auto taskTargetLayout = [](auto& wire, auto& target) {
    wire(target.type, target.val, target.cnt, target.vipLevel);
};
inline constexpr auto valueRewardLayout = [](auto& wire, auto& reward) { wire(reward.type, reward.val, reward.cnt); };
inline constexpr auto dailyTargetLayout = valueRewardLayout;
inline constexpr auto signRewardLayout = [](auto& wire, auto& reward) {
    wire(reward.type, reward.val, reward.icon, reward.cnt, reward.vipLevel, reward.otype, reward.ocnt, reward.shopType);
};
inline constexpr auto moneyLayout = [](auto& wire, auto& money) { wire(money.type, money.cnt); };
inline constexpr auto visitPriceLayout = [](auto& wire, auto& visit) {
    wire(visit.shopType, visit.shopCnt, visit.type, visit.cnt);
};

// One step of the arena's rewards or of an activity.
struct ActivityRewardInfoData {
    int32_t status = 0;           // 1 can be taken
    std::string itemsDescParams;  // its title
    std::vector<RewardSimpleInfoData> rewards;
    std::vector<ItemInfoData> items;
};
inline constexpr auto ruleRewardLayout = [](auto& wire, auto& step) {
    wire.list(step.rewards, valueRewardLayout);
    wire.list(step.items, shortItemLayout);
};
inline constexpr auto activityRewardLayout = [](auto& wire, auto& step) {
    wire(step.status, step.itemsDescParams);
    ruleRewardLayout(wire, step);
};
