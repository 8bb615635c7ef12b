/*
 * Answers requests that belong to no single screen: the lists of items and secretaries, red dots,
 * dialog answers and extra purchases for diamonds. A purchase takes two requests: offer asks a
 * question and leaves a callback with the company, and the dialog answer runs it. The commands
 * give or take goods for testing.
 */
#include <fmt/format.h>

#include "devkit/server/Feature.h"
#include "model/CommonConst.h"

namespace {

// What every company has, whichever screen it is on: its lists, its purchases of the day, its red dots and open questions.
class Holdings : public Feature {
public:
    Holdings(DevServer& server, const Element&) : Feature(server)
    {
        on(CG_ITEM_ENTER, [](Company& company) { company.tellBag(); });
        on(CG_SECR_DATA_LIST, [](Company& company) { company.tellSecretaries(); });
        on(CG_NOTICE_CANCEL, [](Company& company, int32_t key) {
            // The key comes from the client, and indexing with an unknown one would add a dot.
            if (company.dots.contains(key)) company.dots[key] = false;
        });
        on(CG_DIALOG_MESSAGE, [](Company& company, int32_t button, std::string tag) { company.answer(tag, button == 1); });
        on(CG_BUY_DATA, [](Company&) {});  // the limits are told whenever they change
        on(CG_BUY, [this](Company& company, int32_t key, int32_t stageId) { offer(company, key, stageId); });

        const std::string usage = "GOODS (as in coin:500 exp:100 pen_1:2 lan)";
        command("give", usage, [this](Company& company, Words& words) { company.give(goods(words)); });
        command("grant", usage + ", with the popup", [this](Company& company, Words& words) { company.reward(goods(words)); });
        command("take", usage, [this](Company& company, Words& words) { company.take(goods(words)); });
    }

    // Reached through callFeatures once a purchase is made; this kind fills the skill points up to
    // their maximum, whatever was left.
    void bought(Company& company, int32_t key, int32_t) override
    {
        if (key == CommonConst::SKILL_DOT_BUY_RESULT) company.skillPoints = catalogue.skillPoints.max;
    }

private:
    void offer(Company& company, int32_t key, int32_t stageId)
    {
        require(key != CommonConst::PHY_BUY_CNT, "没有这项购买");  // stamina has its own request
        require(company.purchases(key).remain > 0, "今天的购买次数已经用完");
        const std::string question =
            fmt::format("花费{}钻石{}？", company.priceOfPurchase(key), catalogue.purchases.at(key).name);
        // Runs when the answer arrives, long after offer has returned, so key and stageId are
        // captured by value. The company is held by reference and must still exist then.
        company.ask(question, [=, this, &company] {
            // The purchase comes first, then the features that act on it, and the remaining count
            // is read last so that the client is told the new number.
            company.purchase(key);
            server.callFeatures([&](Feature& feature) { feature.bought(company, key, stageId); });
            const LoginBuyInfoData today = company.purchases(key);
            company.tell(GC_REF_MESSAGE, key, today.remain, today.max, Long());
        });
    }

    Goods goods(Words& words) const
    {
        // The first word is read without asking whether there is one, so the commands expect at
        // least one good.
        Goods all = {catalogue.good(words.word())};
        while (words.more()) all.push_back(catalogue.good(words.word()));
        return all;
    }
};
FEATURE(Holdings, "holdings")

}  // namespace
