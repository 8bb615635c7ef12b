/*
 * Keeps the player's bag in step with the server's messages. put() files a stack under its uuid
 * and on three shelves, for the whole bag, its kind and its type, and drop() takes it off them
 * again. Pieces fed to a secretary are subtracted at once through takeOne(), and takenOff()
 * corrects later counts by the uses still unanswered. A login marks the held stacks as untold;
 * those that no list names again are dropped when the secretaries' data has come. The screens
 * learn of such changes through OPEN_BAG_PANEL.
 */
#include "features/bag/ItemController.h"

#include <algorithm>

#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "features/bag/ItemMessage.h"
#include "features/platform/Analytics.h"
#include "features/platform/Platform.h"
#include "model/CurrencyConst.h"
#include "model/ItemConst.h"

DEFINE_CONTROLLER(item, ItemController)

void ItemController::Shelf::put(Rank rank, const Value& stack)
{
    // ranks and stacks run in parallel and ranks stays sorted, so one binary search gives the
    // index for both. An equal rank means the same stack, whose record is then replaced where it
    // stands.
    const size_t at = std::lower_bound(ranks.begin(), ranks.end(), rank) - ranks.begin();
    if (at == ranks.size() || ranks[at] != rank) {
        ranks.insert(ranks.begin() + at, rank);
        stacks.push({});
        // Goes from the back to the front, so that no stack is overwritten before it has been
        // copied one place on.
        for (size_t behind = stacks.size() - 1; behind > at; --behind) stacks.set(behind, stacks[behind - 1]);
    }
    stacks.set(at, stack);
}

void ItemController::Shelf::take(Rank rank)
{
    // The rank must be on the shelf: lower_bound would otherwise point at a neighbour, or at the
    // end.
    const auto at = std::lower_bound(ranks.begin(), ranks.end(), rank);
    stacks.erase(at - ranks.begin());
    ranks.erase(at);
}

// Gives no places for a record that is not set yet, else three in a fixed order, so that put() can
// compare old and new by index. The pointers stay valid while byKind_ and byType_ grow, since an
// unordered_map does not move its elements.
std::vector<ItemController::Place> ItemController::placesOf(const Held& held)
{
    const auto* item = held.stack.is<ItemInfoData>();
    if (!item) return {};
    // Usable items are sorted by rising quality, then by arrival: {2, 9} stands before {3, 1}. The
    // others share quality 0, which leaves arrival alone to decide.
    const int32_t quality = item->itemType == ItemConst::USE_ITEM ? item->quality : 0;
    return {
        {&all_, {0, held.arrival}}, {&byKind_[item->id], {0, held.arrival}}, {&byType_[item->itemType], {quality, held.arrival}}};
}

void ItemController::init()
{
    Core::subscribeNotification(NotificationConst::LOGIN_COMPELETE, {this, &ItemController::loggedIn});
    Core::subscribeNotification(NotificationConst::SAVE_SECR_DATA_COMPLETE, {this, &ItemController::dropUntold});
}

void ItemController::destory()
{
    byUuid_.clear();
    all_ = {};
    byType_.clear();
    byKind_.clear();
    uses_.clear();
    untold_.clear();
    isHaveItemData_ = isStale_ = false;
    selectedItemInfo = {};
    selectedItemIndex = 0;
}

std::vector<Value> ItemController::getCanSalesList()
{
    // A copy, so that the filter leaves the shelf itself whole.
    std::vector<Value> junk = byType_[ItemConst::MONEY_ITEM].stacks.items();
    std::erase_if(junk, [](const Value& stack) {
        const int32_t currency = stack.as<ItemInfoData>().sellPriceType;
        return currency != CurrencyConst::COIN && currency != CurrencyConst::PRIZE_YUANBAO;
    });
    return junk;
}

Value ItemController::getItemInfoDataById(int32_t id) const
{
    // A kind keeps its shelf after its last stack has gone, so the shelf found here may be empty.
    auto kind = byKind_.find(id);
    return kind == byKind_.end() ? Value() : kind->second.stacks[0];
}

int32_t ItemController::getItemNumByID(int32_t id) const
{
    auto kind = byKind_.find(id);
    if (kind == byKind_.end()) return 0;
    // Summed in 64 bits and capped: two stacks of 2,000,000,000 give 2,147,483,647 and not a
    // negative count.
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

bool ItemController::takeOne(const std::string& uuid)
{
    const Value stack = stackOf(uuid);
    if (stack.isNone() || stack.as<ItemInfoData>().ownCnt <= 0) return false;
    // Changes the shared record in place, so the lists that hold it show the new count without a
    // put().
    --stack.as<ItemInfoData>().ownCnt;
    // Only the last use can be unsent, and it gathers the pieces until useTaken() closes it: three
    // calls and one send make a single use of 3.
    if (uses_.empty() || uses_.back().isSent) uses_.push_back({uuid});
    ++uses_.back().count;
    return true;
}

void ItemController::useTaken(const std::string& uuid, int32_t count, Long secretary)
{
    if (!uses_.empty()) uses_.back().isSent = true;
    ItemCGMessage::CG_ITEM_USE(uuid, count, secretary);
}

void ItemController::mayHaveRefused()
{
    // An unsent use in front means that none has been sent, so there is nothing to refuse.
    // Otherwise the oldest one is taken as refused.
    if (uses_.empty() || !uses_.front().isSent) return;
    const Use refused = uses_.front();
    uses_.erase(uses_.begin());
    const Value stack = stackOf(refused.uuid);
    if (stack.isNone()) return;
    // The pieces go back into a copy, which put() files as a new record.
    ItemInfoData whole = stack.as<ItemInfoData>();
    whole.ownCnt += refused.count;
    put(std::move(whole));
    notify(NotificationConst::OPEN_BAG_PANEL);
}

// What stays taken off the count that is told. It answers at least one use, and as many as it has fallen by.
int32_t ItemController::takenOff(const ItemInfoData& told)
{
    // Suppose 10 were told and sent uses of 2 and 1 leave 7. A told 8 means a fall of 7 + 3 - 8 =
    // 2: the first use is answered, the second is not, and 1 stays off. A told 10 still answers
    // the first use, though nothing has fallen.
    int32_t taken = 0;
    for (const Use& use : uses_) taken += use.uuid == told.uuid ? use.count : 0;
    int64_t fallen = int64_t(getItemNumByUUid(told.uuid)) + taken - told.ownCnt;
    bool isAnswered = false;
    std::erase_if(uses_, [&](const Use& use) {
        if (use.uuid != told.uuid || !use.isSent || (isAnswered && use.count > fallen)) return false;
        isAnswered = true;
        fallen -= use.count;
        taken -= use.count;
        return true;
    });
    return taken;
}

void ItemController::gc_item_data_list(std::vector<ItemInfoData> items)
{
    isHaveItemData_ = true;
    isStale_ = false;
    for (ItemInfoData& item : items) {
        untold_.erase(item.uuid);
        // Must run before put(), because takenOff() compares with the count still held. A count
        // below what is taken off ends at 0.
        if (!uses_.empty()) item.ownCnt = int32_t(std::max<int64_t>(int64_t(item.ownCnt) - takenOff(item), 0));
        put(std::move(item));
    }
    notify(NotificationConst::OPEN_BAG_PANEL);
}

void ItemController::put(ItemInfoData item)
{
    // A known uuid keeps its arrival number and so its place among the stacks. The counter rises
    // even then, which leaves gaps but keeps the order.
    Held& held = byUuid_.try_emplace(item.uuid, Held{{}, ++arrivals_}).first->second;
    const std::vector<Place> before = placesOf(held);
    held.stack = Value::of(std::move(item));
    const std::vector<Place> now = placesOf(held);
    // Leaves only the shelves where the id, type or quality has moved the stack; on the others
    // put() replaces the record at its old rank.
    for (size_t i = 0; i < before.size(); ++i)
        if (before[i] != now[i]) before[i].shelf->take(before[i].rank);
    for (const Place& place : now) place.shelf->put(place.rank, held.stack);
}

void ItemController::drop(const std::string& uuid)
{
    // extract() keeps the record alive outside the map while its places are worked out from it.
    if (auto held = byUuid_.extract(uuid))
        for (const Place& place : placesOf(held.mapped())) place.shelf->take(place.rank);
    // An unsent use stays, for its hold is still under way and useTaken() will mark it.
    std::erase_if(uses_, [&](const Use& use) { return use.isSent && use.uuid == uuid; });
    View::Any::sell().close();
}

void ItemController::loggedIn()
{
    isStale_ = true;
    std::erase_if(uses_, std::mem_fn(&Use::isSent));  // lost, or in the count that comes now
    for (const auto& [uuid, held] : byUuid_) untold_.insert(uuid);
}

// A login asks for the secretaries after the bag, which may come in several messages.
void ItemController::dropUntold()
{
    // Before the first list after a login every old stack is still untold, and dropping now would
    // empty the bag.
    if (isStale_ || untold_.empty()) return;
    for (const std::string& uuid : std::exchange(untold_, {})) drop(uuid);
    notify(NotificationConst::OPEN_BAG_PANEL);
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
    // Items and currencies are reported through different calls with different argument orders;
    // secretaries are not reported here.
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
