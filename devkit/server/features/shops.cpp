/*
 * Runs the shops: which are open to a company, what their slots offer, and buying, refreshing and
 * selling junk. The rules in shops_ are shared, while a Stall holds one company's turn, sold slots
 * and times for one shop. Entering a shop is what brings new goods when they are due; buy and
 * offerRefresh go through openStall, which checks but does not restock. Both the display and the
 * sale take their goods from offerOf and their price from priceOf, so they agree while the turn
 * stays the same. settle sends the list again when the set of open shops has changed.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <set>

#include "devkit/server/Feature.h"
#include "features/shop/ShopData.h"
#include "model/ItemConst.h"

namespace {

// The shops, whose slots go through their offers in turn, and the sale of junk.
class Shops : public Feature {
public:
    Shops(DevServer& server, const Element& world) : Feature(server)
    {
        refreshPrices_ = world.child("refresh").numbers("diamonds");
        // Rates must be read before the shops, whose slots are checked against them. The minimum
        // of 1 keeps priceOf from dividing by zero.
        for (const Element& rate : world.children("rate")) worth_[currency(rate)] = std::max(rate.number("gold"), 1);
        for (const Element& from : world.children("shop")) read(from);

        on(CG_SHOP_LIST, [this](Company& company) { tellList(company); });
        on(CG_SHOP_DATA, [this](Company& company, int32_t, int32_t id) { enter(company, shop(id)); });
        on(CG_SHOP_REFRESH, [this](Company& company, int32_t, int32_t id) { offerRefresh(company, shop(id)); });
        on(CG_SHOP_ITEM_BUY, [this](Company& company, int32_t, int32_t id, int32_t index) { buy(company, shop(id), index); });
        on(CG_SHOP_ITEM_SELL_AUTO, [this](Company& company) { sellJunk(company); });

        command("shop", "ID SECONDS (until that temporary shop closes)", [this](Company& company, Words& words) {
            const Shop& which = shop(words.number());
            require(which.minutes > 0, "这家店从不打烊");
            // Moves the closing time alone; the turn and the sold slots stay as they were.
            stall(company, which).closesAt = DevServer::now() + int64_t(words.number()) * 1000;
            tellShop(company, which);
        });
    }

    void newDay(Company& company) override { company.state<Customer>().refreshesToday = 0; }

    void settle(Company& company) override
    {
        const auto& told = company.state<Customer>().listed;
        // Nothing is sent to a client that has not yet asked for the list.
        if (told && *told != openShops(company)) tellList(company);
    }

    void whereToGet(Company&, ItemInfoData& item) override
    {
        if (sellers_.contains(item.id)) item.shopSis = fmt::format("{}有售", fmt::join(sellers_[item.id], "、"));
    }

private:
    // Milliseconds in 64 bits, so products such as minutes * minute do not overflow an int32_t.
    static constexpr int64_t minute = 60'000, hour = 60 * minute;

    struct Slot {
        Goods offers;
        int32_t currency = 0;
    };
    struct Shop {
        int32_t id = 0, level = 0, currency = 0;
        std::string name, style = "shop_style0";
        std::vector<int32_t> hours;     // at which new goods come
        int32_t minutes = 0, rest = 0;  // that a temporary one stays open, and then shut
        std::vector<Slot> slots;
    };
    // A shop as one company finds it.
    struct Stall {
        // Starts below zero because restock increments first: the first visit lands on turn 0, the
        // first offer of each slot.
        int32_t turn = -1;
        // Holds slot indices, not item ids, so two slots with the same item sell out separately.
        std::set<int32_t> sold;
        // Absolute times in milliseconds. Zero lies in the past, which makes a stall that was
        // never entered due for goods at once.
        int64_t restocksAt = 0, closesAt = 0;
    };
    struct Customer {
        std::map<int32_t, Stall> stalls;
        std::optional<std::vector<int32_t>> listed;
        int32_t refreshesToday = 0;
        int32_t shown = 0;  // the shop that was told last
    };

    int32_t currency(const Element& from) const { return catalogue.goods(from, "currency").at(0).type; }

    void read(const Element& from)
    {
        Shop& added = shops_[from.number("id")];
        READ(from, added, id, name, style, hours, minutes, rest);
        const auto building = std::ranges::find(catalogue.buildings, from.number("building"), &LoginFunctionInfoData::id);
        // A shop opens at the level of its building; if the id matches no building, it is open
        // from level 0.
        added.level = building == catalogue.buildings.end() ? 0 : building->openLevel;
        added.currency = currency(from);
        // The two sides are equal when a shop has both hours and minutes or neither, and either
        // case is an error.
        if (added.hours.empty() == (added.minutes == 0)) from.fail("a shop has either hours or minutes");
        for (const Element& one : from.children("slot")) {
            const Slot slot{catalogue.goods(one, "offers"), one.has("currency") ? currency(one) : added.currency};
            // offerOf takes a remainder by the number of offers and priceOf calls worth_.at, so
            // both rely on this check.
            if (slot.offers.empty() || !worth_.contains(slot.currency)) one.fail("a slot needs offers, and its currency a rate");
            for (const Good& offer : slot.offers) {
                if (offer.type != CurrencyConst::ITEM) one.fail("shops sell items only");
                // The name is noted once per item, even if several slots of the shop offer it.
                if (std::ranges::count(sellers_[offer.id], added.name) == 0) sellers_[offer.id].push_back(added.name);
            }
            added.slots.push_back(slot);
        }
    }

    const Shop& shop(int32_t id) const { return known(shops_, id, "没有这家店"); }

    static Stall& stall(Company& company, const Shop& shop) { return company.state<Customer>().stalls[shop.id]; }

    // The client takes less than a second for no limit at all.
    static bool hasRunOut(Company& company, const Shop& shop)
    {
        return shop.minutes > 0 && stall(company, shop).closesAt - DevServer::now() < 1000;
    }

    static int64_t msOfRest(Company& company, const Shop& shop)
    {
        // Positive while the shop is shut: closed at 12:00 with a rest of 30, it gives 20 minutes
        // at 12:10. A stall never entered has closesAt 0, so the result is far below zero and the
        // shop may be entered.
        return hasRunOut(company, shop) ? stall(company, shop).closesAt + shop.rest * minute - DevServer::now() : 0;
    }

    std::vector<int32_t> openShops(Company& company) const
    {
        std::vector<int32_t> ids;
        // A temporary shop whose rest is over is listed too, although its new period begins only
        // when it is entered.
        for (const auto& [id, shop] : shops_)
            if (company.level >= shop.level && msOfRest(company, shop) <= 0) ids.push_back(id);
        return ids;
    }

    void tellList(Company& company) const
    {
        company.tell(GC_SHOP_LIST, company.state<Customer>().listed.emplace(openShops(company)));
    }

    static void restock(Stall& stall)
    {
        ++stall.turn;
        stall.sold.clear();
    }

    // Takes the first hour of today that is still ahead, so the hours must be in ascending order
    // and not empty. With 9 and 21, ten o'clock gives 21:00 today and 22 o'clock gives 9:00
    // tomorrow.
    static int64_t nextDelivery(const Shop& shop)
    {
        for (int32_t at : shop.hours)
            if (const int64_t time = DevServer::startOf(DevServer::day()) + at * hour; time > DevServer::now()) return time;
        return DevServer::startOf(DevServer::day() + 1) + shop.hours.front() * hour;
    }

    static void checkLevel(const Company& company, const Shop& shop)
    {
        require(company.level >= shop.level, fmt::format("公司达到{}级后开放", shop.level));
    }

    // Goods change only when a shop is entered, so that nobody buys what he has not seen.
    void enter(Company& company, const Shop& shop) const
    {
        checkLevel(company, shop);
        const int64_t rest = msOfRest(company, shop);
        // Rounds up to whole minutes: 61,000 ms are announced as 2 minutes, and a shut shop does
        // not promise 0.
        require(rest <= 0, fmt::format("{}已经打烊，{}分钟后再来吧", shop.name, (rest + minute - 1) / minute));
        Stall& here = stall(company, shop);
        // The rest is over by now, so having run out means a new period can begin: fresh goods,
        // and a closing time counted from this visit.
        if (hasRunOut(company, shop)) {
            restock(here);
            here.closesAt = DevServer::now() + shop.minutes * minute;
        } else if (!shop.hours.empty() && here.restocksAt <= DevServer::now()) {
            restock(here);
            here.restocksAt = nextDelivery(shop);
        }
        tellShop(company, shop);
    }

    static Stall& openStall(Company& company, const Shop& shop)
    {
        checkLevel(company, shop);
        require(!hasRunOut(company, shop), shop.name + "已经打烊");
        return stall(company, shop);
    }

    static const Good& offerOf(const Slot& slot, const Stall& stall)
    {
        // Slots go round independently: on turn 4 a slot with 3 offers shows index 1 and one with
        // 2 offers index 0. A stall still at -1 is treated as turn 0.
        return slot.offers[size_t(std::max(stall.turn, 0)) % slot.offers.size()];
    }

    Good priceOf(const Slot& slot, const Good& offer) const
    {
        // The gold value of the whole offer, converted at the rate and rounded down, but at least
        // 1: 10 pieces at 50 gold cost 5 in a currency worth 100, and a single one costs 1 instead
        // of 0.
        return {slot.currency, 0, std::max(catalogue.item(offer.id).buybaseprice * offer.count / worth_.at(slot.currency), 1)};
    }

    // Finds the hired secretaries who have an unworn slot that wants this item at their present
    // quality; wanted and one.slots are matched by index.
    static std::vector<Long> whoNeeds(const Company& company, int32_t item)
    {
        std::vector<Long> ids;
        for (const Secretary& one : company.secretaries) {
            const auto& wanted = one.person->outfit->ranks.at(size_t(one.quality));
            bool lacks = false;
            for (size_t slot = 0; slot < wanted.size(); ++slot) lacks |= wanted[slot] == item && !one.slots[slot].worn;
            if (one.hired && lacks) ids.push_back(one.id);
        }
        return ids;
    }

    void tellShop(Company& company, const Shop& shop) const
    {
        const Stall& here = stall(company, shop);
        std::vector<ItemInfoData> items;
        std::vector<ShopParamInfoData> params;
        for (const Slot& slot : shop.slots) {
            const Good& offer = offerOf(slot, here);
            ItemInfoData& item = items.emplace_back(company.itemRecord(offer.id));
            item.buypricetype = slot.currency;
            // Replaces the price per piece in the record with the price of the whole offer, in the
            // slot's currency.
            item.buybaseprice = priceOf(slot, offer).count;
            // Before the push, params.size() is the index of the current slot, the same number
            // that buy puts into sold.
            params.push_back({offer.count, here.sold.contains(int32_t(params.size())), whoNeeds(company, offer.id)});
        }
        company.state<Customer>().shown = shop.id;
        // A shop with hours sends 0, for no limit. As an int32_t the time left can be at most
        // about 24 days.
        const int32_t msLeft = shop.minutes > 0 ? int32_t(here.closesAt - DevServer::now()) : 0;
        const OpenShop told{.id = shop.id,
                            .moneyType = shop.currency,
                            .moneyCnt = company.owned({shop.currency}),
                            .bg = shop.style,
                            .name = shop.name,
                            .refTime = Long(uint64_t(here.restocksAt)),
                            .remainTime = msLeft};
        company.tell(GC_SHOP_DATA, with(told, openShopLayout), with(items, itemLayout), with(params, shopParamLayout));
    }

    void buy(Company& company, const Shop& shop, int32_t index) const
    {
        Stall& here = openStall(company, shop);
        // The index comes from the client, so it is checked before it reaches the slots.
        require(index >= 0 && size_t(index) < shop.slots.size(), "没有这件商品");
        require(!here.sold.contains(index), "这件商品已经售罄");
        const Slot& slot = shop.slots[size_t(index)];
        const Good& offer = offerOf(slot, here);
        company.take({priceOf(slot, offer)});
        company.give({offer});
        company.did("shop");
        // Marked before tellShop, so that the shop is shown with this slot sold out. The mark
        // lasts until the next restock.
        here.sold.insert(index);
        company.tell(GC_SHOP_ITEM_SELLD, shop.id, index);
        tellShop(company, shop);  // for the balance, and the colours of the other prices
        company.toast(fmt::format("买到了{}×{}", catalogue.name(offer), offer.count));
    }

    void offerRefresh(Company& company, const Shop& shop) const
    {
        // Called for its checks alone, so that a closed shop asks no question.
        openStall(company, shop);
        const int32_t price = upTo(refreshPrices_, company.state<Customer>().refreshesToday);
        // The price is fixed when the question is put, while the shop is checked again on the
        // answer because it may have closed by then. Holding a reference to the shop works because
        // shops_ is filled in the constructor and does not change afterwards.
        company.ask(fmt::format("花费{}钻石换一批商品？", price), [this, price, &company, &shop] {
            Stall& here = openStall(company, shop);
            company.take({diamonds(price)});
            ++company.state<Customer>().refreshesToday;
            // The delivery and closing times stay untouched, so a paid refresh does not put off
            // the next regular goods.
            restock(here);
            tellShop(company, shop);
        });
    }

    void sellJunk(Company& company) const
    {
        Goods junk, proceeds;
        for (const auto& [id, item] : catalogue.items) {
            const int32_t count = item.itemType == ItemConst::MONEY_ITEM ? company.owned(pieces(id, 0)) : 0;
            if (count == 0) continue;
            junk.push_back(pieces(id, count));
            // The multiplication runs in 64 bits, before atMostAll turns the result into a count.
            proceeds.push_back({item.sellPriceType, 0, atMostAll(int64_t(item.sellPrice) * count)});
        }
        require(!junk.empty(), "没有可以出售的闲置物品");
        company.take(junk);
        company.did("sell");
        company.reward(proceeds);
        // 0 means that no shop has been told yet. tellShop is used rather than enter, so that
        // selling junk does not bring new goods.
        if (const int32_t shown = company.state<Customer>().shown; shown && !hasRunOut(company, shop(shown)))
            tellShop(company, shop(shown));  // for the balance
    }

    std::map<int32_t, Shop> shops_;
    std::map<int32_t, int32_t> worth_;  // of each currency, in gold
    std::vector<int32_t> refreshPrices_;
    std::map<int32_t, std::vector<std::string>> sellers_;  // by item
};
FEATURE(Shops, "shops")

}  // namespace
