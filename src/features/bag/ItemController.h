#pragma once
#include <set>
#include <unordered_map>

#include "core/mvc/IController.h"
#include "model/items.h"

// The bag, as the server last told it. A stack is a Value that holds an ItemInfoData, shared with the screens; when it
// changes, a new record takes its place. The lists are the store's own and always in order, so a List can show one as
// it is and needs only refresh() on OPEN_BAG_PANEL. Whoever wants another order sorts a copy of items().
class ItemController : public IController {
public:
    void init() override;
    void destory() override;
    void mayHaveRefused() override;

    bool isHaveItemData() const { return isHaveItemData_; }
    Value bagList() const { return isHaveItemData_ ? all_.stacks : Value(); }  // in the order of their arrival
    Value getItemListByType(int32_t type) { return byType_[type].stacks; }     // the same; what is usable, by quality
    std::vector<Value> getCanSalesList();                                      // the junk that shops offer to buy

    Value getItemInfoDataById(int32_t id) const;   // the first stack of this kind, or none
    int32_t getItemNumByID(int32_t id) const;      // in all stacks of this kind
    Value stackOf(const std::string& uuid) const;  // or none
    int32_t getItemNumByUUid(const std::string& uuid) const;

    // What the player feeds to a secretary is taken off at once. It stays off whatever count the server tells until it has
    // answered that use, by news of the stack or by a refusal.
    bool takeOne(const std::string& uuid);  // false when none is left
    void useTaken(const std::string& uuid, int32_t count, Long secretary);

    Value selectedItemInfo;         // the stack that is to be used on a secretary
    int32_t selectedItemIndex = 0;  // the framed cell of the bag or of the fragments

    void gc_item_data_list(std::vector<ItemInfoData> items);
    void gc_item_remove(const std::string& uuid);
    void gc_item_combine_list(int32_t moneyCnt, std::vector<ItemInfoData> mainItems, std::vector<ItemInfoData> items);
    void gc_king_item_lost(const std::string& reason, int32_t type, const std::string& name, int32_t cnt, int32_t total);
    void gc_king_item_gain(const std::string& reason, int32_t type, const std::string& name, int32_t cnt, int32_t total);
    void gc_king_rmb(int32_t cnt);

private:
    using Rank = std::pair<int32_t, uint64_t>;  // a quality where that comes first, and the number of arrival

    // Stacks by their rank: one is found and replaced without a look at the others.
    struct Shelf {
        Value stacks = Value::list();
        std::vector<Rank> ranks;
        void put(Rank rank, const Value& stack);
        void take(Rank rank);
    };
    struct Held {
        Value stack;
        uint64_t arrival = 0;
    };
    struct Place {
        Shelf* shelf;
        Rank rank;
        bool operator==(const Place&) const = default;
    };
    struct Use {
        std::string uuid;
        int32_t count = 0;
        bool isSent = false;  // else the finger is still down
    };
    std::vector<Place> placesOf(const Held& held);
    void put(ItemInfoData item);
    void drop(const std::string& uuid);
    void loggedIn();
    void dropUntold();
    int32_t takenOff(const ItemInfoData& told);

    std::unordered_map<std::string, Held> byUuid_;
    Shelf all_;
    std::unordered_map<int32_t, Shelf> byType_, byKind_;
    uint64_t arrivals_ = 0;
    bool isHaveItemData_ = false;
    std::vector<Use> uses_;         // unanswered, the oldest first
    std::set<std::string> untold_;  // since a login: their end may have been lost with the connection
    bool isStale_ = false;          // since a login nothing was told
};
