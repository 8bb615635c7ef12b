#include "features/bag/ItemController.h"

#include <algorithm>
#include <set>

#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "features/platform/Analytics.h"
#include "features/platform/Platform.h"
#include "model/CurrencyConst.h"
#include "model/ItemConst.h"

DEFINE_CONTROLLER(item, ItemController)

void ItemController::Shelf::put(Rank rank, const Value& stack)
{
    const size_t at = std::lower_bound(ranks.begin(), ranks.end(), rank) - ranks.begin();
    if (at == ranks.size() || ranks[at] != rank) {
        ranks.insert(ranks.begin() + at, rank);
        stacks.push({});
        for (size_t behind = stacks.size() - 1; behind > at; --behind) stacks.set(behind, stacks[behind - 1]);
    }
    stacks.set(at, stack);
}

void ItemController::Shelf::take(Rank rank)
{
    const auto at = std::lower_bound(ranks.begin(), ranks.end(), rank);
    stacks.erase(at - ranks.begin());
    ranks.erase(at);
}

std::vector<ItemController::Place> ItemController::placesOf(const Held& held)
{
    const auto* item = held.stack.is<ItemInfoData>();
    if (!item) return {};
    const int32_t quality = item->itemType == ItemConst::USE_ITEM ? item->quality : 0;
    return {
        {&all_, {0, held.arrival}}, {&byKind_[item->id], {0, held.arrival}}, {&byType_[item->itemType], {quality, held.arrival}}};
}

void ItemController::init()
{
    Core::subscribeNotification(NotificationConst::LOGIN_COMPELETE, {this, [this](Notification&) { isStale_ = true; }});
}

void ItemController::destory()
{
    byUuid_.clear();
    all_ = {};
    byType_.clear();
    byKind_.clear();
    isHaveItemData_ = false;
    selectedItemInfo = {};
    selectedItemIndex = 0;
}

std::vector<Value> ItemController::getCanSalesList()
{
    std::vector<Value> junk = byType_[ItemConst::MONEY_ITEM].stacks.items();
    std::erase_if(junk, [](const Value& stack) {
        const int32_t currency = stack.as<ItemInfoData>().sellPriceType;
        return currency != CurrencyConst::COIN && currency != CurrencyConst::PRIZE_YUANBAO;
    });
    return junk;
}

Value ItemController::getItemInfoDataById(int32_t id) const
{
    auto kind = byKind_.find(id);
    return kind == byKind_.end() ? Value() : kind->second.stacks[0];
}

int32_t ItemController::getItemNumByID(int32_t id) const
{
    auto kind = byKind_.find(id);
    if (kind == byKind_.end()) return 0;
    int64_t count = 0;
    for (const Value& stack : kind->second.stacks.items()) count += stack.as<ItemInfoData>().ownCnt;
    return int32_t(std::min<int64_t>(count, INT32_MAX));
}

Value ItemController::stackOf(const std::string& uuid) const
{
    auto held = byUuid_.find(uuid);
    return held == byUuid_.end() ? Value() : held->second.stack;
}

int32_t ItemController::getItemNumByUUid(const std::string& uuid) const
{
    const Value stack = stackOf(uuid);
    return stack.isNone() ? 0 : stack.as<ItemInfoData>().ownCnt;
}

void ItemController::gc_item_data_list(std::vector<ItemInfoData> items)
{
    isHaveItemData_ = true;
    if (std::exchange(isStale_, false)) keepOnly(items);
    for (ItemInfoData& item : items) {
        Held& held = byUuid_.try_emplace(item.uuid, Held{{}, ++arrivals_}).first->second;
        const std::vector<Place> before = placesOf(held);
        held.stack = Value::of(std::move(item));
        const std::vector<Place> now = placesOf(held);
        for (size_t i = 0; i < before.size(); ++i)
            if (before[i] != now[i]) before[i].shelf->take(before[i].rank);
        for (const Place& place : now) place.shelf->put(place.rank, held.stack);
    }
    notify(NotificationConst::OPEN_BAG_PANEL);
}

void ItemController::keepOnly(const std::vector<ItemInfoData>& items)
{
    std::set<std::string> gone;
    for (const auto& [uuid, held] : byUuid_) gone.insert(uuid);
    for (const ItemInfoData& item : items) gone.erase(item.uuid);
    for (const std::string& uuid : gone) drop(uuid);
}

void ItemController::drop(const std::string& uuid)
{
    if (auto held = byUuid_.extract(uuid))
        for (const Place& place : placesOf(held.mapped())) place.shelf->take(place.rank);
    View::Any::sell().close();
}

void ItemController::gc_item_remove(const std::string& uuid)
{
    drop(uuid);
    notify(NotificationConst::OPEN_BAG_PANEL);
}

void ItemController::gc_item_combine_list(int32_t moneyCnt, std::vector<ItemInfoData> mainItems, std::vector<ItemInfoData> items)
{
    notify(NotificationConst::OPEN_COMPOUND_PANEL, moneyCnt, std::move(mainItems), std::move(items));
}

void ItemController::gc_king_item_lost(const std::string& reason, int32_t type, const std::string& name, int32_t cnt,
                                       int32_t total)
{
    if (type == CurrencyConst::ITEM)
        Analytics::consumeItem(name, getLang("currency_type_desc_1"), cnt, reason);
    else if (type != CurrencyConst::SECRETARY)
        Analytics::lostCoin(reason, name, cnt, total);
}

void ItemController::gc_king_item_gain(const std::string& reason, int32_t type, const std::string& name, int32_t cnt,
                                       int32_t total)
{
    if (type == CurrencyConst::ITEM)
        Analytics::getItem(name, getLang("currency_type_desc_1"), cnt, reason);
    else if (type != CurrencyConst::SECRETARY)
        Analytics::gainCoin(reason, name, cnt, total);
}

void ItemController::gc_king_rmb(int32_t cnt)
{
    Analytics::paymentSuccess("", "", cnt, Platform::curPlatform().currencyType(), Resource::settings.OPERATION_COM);
}
