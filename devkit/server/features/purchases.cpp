/*
 * Sells products, gold and stamina, redeems gift codes and describes the VIP privileges. The
 * constructor loads prices, products and gifts from the rules; the handlers then work on the
 * company and leave those tables unchanged. The pay command and a gift code that names a product
 * both end in pay, which grants VIP points and diamonds. Gold has one path as well: exchange pays
 * through company.purchase and then calls bought, the hook that hands out the coins.
 */
#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "devkit/server/Feature.h"
#include "features/charge/ChargeInfoData.h"
#include "model/CommonConst.h"

namespace {

// What money, diamonds and gift codes bring. No payment ever arrives here: a command and a gift code stand in for it.
class Purchases : public Feature {
public:
    Purchases(DevServer& server, const Element& world) : Feature(server)
    {
        scale_ = world.child("vip").number("scale");
        stamina_ = world.child("stamina").number("points");
        READ(world.child("exchange"), exchange_, gold, perLevel);
        for (const Element& from : world.children("product")) {
            READ(from, products_.emplace_back(), id, icon, isRecommend, name, price, desc, diamonds, monthCard);
        }
        for (const Element& from : world.children("privilege")) extras_.emplace(from.number("id"), from.text("text"));
        // Codes are stored in capitals and looked up in capitals, so a player may type them in
        // either case. Product 0 marks a gift that holds goods of its own.
        for (const Element& from : world.children("gift"))
            gifts_[capitals(from.text("code"))] = {catalogue.goods(from, "reward"), from.number("product", 0)};

        on(CG_CHARGE_ENTER, [this](Company& company) { tellProducts(company); });
        on(CG_PRIVILEGE_LIST, [this](Company& company, int32_t level) { company.tell(GC_PRIVILEGE_LIST, privileges(level)); });
        for (MessageType request : {CG_EXCHANGE, CG_ITEM_EXCHANGE_CODE})
            on(request, [this](Company& company, std::string code) { redeem(company, capitals(code)); });
        on(CG_GOLD_VIEW, [this](Company& company) { offerGold(company); });
        on(CG_GOLD_EXEC, [this](Company& company, double) { exchange(company); });
        on(CG_PHY_VIEW,
           [this](Company& company) { company.tell(GC_PHY_VIEW, company.priceOfPurchase(CommonConst::PHY_BUY_CNT), stamina_); });
        on(CG_PHY_EXEC, [this](Company& company) {
            company.purchase(CommonConst::PHY_BUY_CNT);
            company.give({stamina(stamina_)});
            company.did("staminaBuy");
        });

        command("pay", "PRODUCT (as if it had been paid)",
                [this](Company& company, Words& words) { pay(company, words.number()); });
    }

    void bought(Company& company, int32_t key, int32_t) override
    {
        // Purchases under other keys bring nothing here; stamina, for one, is handed out by its
        // own handler.
        if (key != CommonConst::GOLD_BUY_RESULT) return;
        company.give({coins(goldFor(company))});
        company.did("goldExchange");
    }

private:
    struct Product : ChargeInfoData {
        int32_t diamonds = 0;
        bool monthCard = false;
    };
    struct Gift {
        Goods reward;
        int32_t product = 0;
    };
    // State is looked up by type, so a type of its own keeps these codes apart from another set of
    // strings.
    struct Redeemed : std::set<std::string> {};

    static std::string capitals(std::string code)
    {
        // Changes the letters a to z and leaves other bytes as they are, so "ab-1" becomes "AB-1"
        // and UTF-8 text survives.
        for (char& letter : code)
            if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
        return code;
    }

    void tellProducts(Company& company) const
    {
        const ChargeScreenData screen{.vipLevel = company.vipLevel,
                                      .vipExpCur = company.vipExp,
                                      .vipExpMax = upTo(catalogue.vipExp, company.vipLevel),
                                      .scale = scale_,
                                      .vipLevelMax = int32_t(catalogue.vipExp.size()),
                                      .charges = {products_.begin(), products_.end()}};
        company.tell(GC_CHARGE_ENTER, with(screen, chargeScreenLayout));
    }

    // Written from the rules, so that it promises only what is true.
    std::string privileges(int32_t level) const
    {
        const auto strong = [](int32_t number) { return fmt::format("<font color='#C2571A'><b> {} </b></font>", number); };
        // The thresholds are in VIP points, and pay grants price times scale_, so dividing gives
        // money again: 1000 points at a scale of 10 read as 100.
        std::string text =
            fmt::format("<b>累计充值</b>{}<b>元即可享受：</b>", strong(upTo(catalogue.vipExp, level - 1) / scale_));
        const std::string line = "<br><font size='12'> </font><br>◆ ";
        for (const auto& [key, purchase] : catalogue.purchases)
            if (const int32_t times = upTo(purchase.daily, level); times > 0)
                text += fmt::format("{}每天可以{}{}次", line, purchase.name, strong(times));
        // Privileges add up: level 3 lists the extras that begin at 1, 2 and 3, in that order,
        // because the map is sorted by level.
        for (const auto& [from, extra] : extras_)
            if (from <= level) text += line + extra;
        return text;
    }

    void pay(Company& company, int32_t id) const
    {
        const Product& product = known(products_, id, "没有这件商品");
        if (product.monthCard) company.reached("monthCard", 1);
        // A price of 30 at a scale of 10 brings 300 VIP points.
        company.give({{CurrencyConst::VIP_EXP, 0, product.price * scale_}});
        company.reward({diamonds(product.diamonds)});
        company.tell(GC_KING_RMB, product.price);
    }

    void redeem(Company& company, const std::string& code) const
    {
        const Gift& gift = known(gifts_, code, "没有这个礼包码");
        // A gift that names a product skips the insert and can be redeemed again and again.
        // Otherwise insert records the code, and its second is false when the code was already
        // there.
        require(gift.product != 0 || company.state<Redeemed>().insert(code).second, "这个礼包已经领过了");
        company.tell(GC_EXCHANGE);
        if (gift.product != 0)
            pay(company, gift.product);
        else
            company.reward(gift.reward);
    }

    // With gold 1000 and perLevel 200, a company of level 5 gets 2000.
    int32_t goldFor(const Company& company) const { return exchange_.gold + exchange_.perLevel * company.level; }

    void offerGold(Company& company) const
    {
        const LoginBuyInfoData today = company.purchases(CommonConst::GOLD_BUY_RESULT);
        // When nothing remains for today the price is sent as -1 and priceOfPurchase is not asked.
        const int32_t price = today.remain > 0 ? company.priceOfPurchase(CommonConst::GOLD_BUY_RESULT) : -1;
        company.tell(GC_GOLD_VIEW, today.remain, today.max, price, goldFor(company));
    }

    void exchange(Company& company)
    {
        company.purchase(CommonConst::GOLD_BUY_RESULT);
        bought(company, CommonConst::GOLD_BUY_RESULT, 0);
        // Read after the purchase, so that the message carries the new remainder.
        const LoginBuyInfoData today = company.purchases(CommonConst::GOLD_BUY_RESULT);
        company.tell(GC_REF_MESSAGE, CommonConst::GOLD_BUY_RESULT, today.remain, today.max, Long());
        company.toast(fmt::format("获得{}金币", goldFor(company)));
    }

    int32_t scale_ = 1, stamina_ = 0;
    struct {
        int32_t gold = 0, perLevel = 0;
    } exchange_;
    std::vector<Product> products_;
    std::map<int32_t, std::string> extras_;  // by the VIP level from which they hold
    std::map<std::string, Gift> gifts_;
};
FEATURE(Purchases, "purchases")

}  // namespace
