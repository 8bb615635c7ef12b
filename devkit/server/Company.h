#pragma once
#include <any>
#include <functional>
#include <optional>
#include <typeindex>

#include "devkit/server/Catalogue.h"
#include "devkit/server/Session.h"
#include "features/company/CompanyLevelupData.h"

class DevServer;

// What one account, or a rival, owns. Features change it and need not say so: before any message to it, and after every
// request, its client hears what has changed (reports.cpp).
class Company final : public LoginHumanInfoData, public Listener {
public:
    explicit Company(DevServer& server);

    std::string account, password;  // a rival's account begins with "@"
    bool rival = false;
    int32_t vipLevel = 0, vipExp = 0;
    int32_t arenaCoins = 0, towerCoins = 0, guildCoins = 0;
    int32_t skillPoints = 0;
    std::string guidesDone;              // of the tutorial, joined by ","
    std::vector<Secretary> secretaries;  // all that can be hired; of a rival, its party
    std::map<int32_t, bool> dots;        // by the keys of NewEventConst

    // The one way to give and to take.
    int32_t owned(const Good& good) const;  // whatever its count says
    bool has(const Goods& goods) const;
    void take(const Goods& price);                     // all of it, or nothing and a Refusal
    Goods give(const Goods& goods);                    // answers what it became: a secretary who is there already, her badges
    void reward(const Goods& goods);                   // gives, and shows it in the popup
    int32_t train(Secretary& secretary, int32_t exp);  // up to the company's cap; answers the levels gained
    void ask(const std::string& question, std::function<void()> agreed);  // a dialog with two buttons
    void answer(const std::string& tag, bool agreed);

    // What can be bought so often a day, by the keys of CommonConst.
    LoginBuyInfoData purchases(int32_t key) const;
    int32_t priceOfPurchase(int32_t key) const;  // in diamonds
    void purchase(int32_t key);                  // counts it and takes the price, or refuses

    // What missions count, by the names in world/rules.xml.
    void did(const std::string& deed, int32_t times = 1);
    void reached(const std::string& deed, int32_t mark);  // the highest counts
    std::map<std::string, int32_t> deeds, deedsToday;

    Secretary& secretary(Long id);  // one who is hired, or a Refusal
    Secretary& candidate(Long id);  // hired or not
    std::vector<const Secretary*> strongest(size_t count = 6) const;
    int32_t slotState(const Secretary& secretary, size_t slot) const;  // SecrConst

    // As messages show them.
    ItemInfoData itemRecord(int32_t id);
    ActivityRewardInfoData tierRecord(const Goods& goods);  // the rewards, with the records of their items
    SecrInfoData secretaryRecord(const Secretary& secretary);
    CompanyInfoData card(const std::vector<const Secretary*>& party) const;
    int32_t msToSkillPoint() const;

    // What a feature keeps for each company, made on first use.
    template <class State> State& state()
    {
        std::any& kept = states_[typeid(State)];
        return kept.has_value() ? std::any_cast<State&>(kept) : kept.emplace<State>();
    }

    bool online() const { return session_ != nullptr; }
    void send(MessageType id, const Bytes& body) override;  // lost on one that is not online
    void tellSnapshot();
    void tellBag();
    void tellSecretaries();

private:
    friend class Session;
    friend class DevServer;
    void start(const Element& from);
    void passTime();
    void settle();
    void tellChanges();
    void applyLevel();
    void gainExp(int32_t gained);
    Good receive(const Good& good);
    void book(MessageType id, const Good& good);
    void checkDeed(const std::string& deed) const;
    static int32_t Company::*purse(int32_t currency);

    DevServer& server_;
    const Catalogue& catalogue_;
    Session* session_ = nullptr;
    std::map<int32_t, int32_t> bag_, boughtToday_;
    bool stirred_ = false;  // items and secretaries may have changed; comparing them is too dear for every second
    int32_t day_;
    int64_t staminaSince_, skillPointSince_;              // when the next point began to grow
    std::optional<CompanyLevelupData::Standing> before_;  // of a level-up that is still to be told
    int32_t questions_ = 0;
    std::function<void()> agreed_;
    std::map<std::type_index, std::any> states_;
};
