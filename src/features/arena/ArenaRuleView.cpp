/*
 * Shows the player's ranks and the rewards of the arena as a single tall cell in a list. request
 * asks the server, and the answer becomes the list's only row and opens the dialog. The cell puts
 * the player's own tier on top, if there is one, and the tiers of the first places below it.
 */
#include "features/arena/ArenaRuleView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "features/arena/ArenaMessage.h"
#include "layouts/arena_Rule.h"
#include "model/CurrencyConst.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(arenaRule, ArenaRuleView)

namespace {

constexpr size_t RULE_SLOTS = 5, RULE_PLACES = 8;

void showBonus(const Ref<Group>& group, const RewardSimpleInfoData& reward, const ItemInfoData* item)
{
    const auto slot = make<ArenaBonusBaseProxy>(group);
    // A null item means a reward that is no item, so its picture is looked up by its type.
    showPicture(slot->image, item ? item->icon : CurrencyConst::getCurrencyResByType(reward.type, false));
    showPicture(slot->base, item ? URLConst::getItemBaseRes(item->quality) : "");
    showPicture(slot->quality, item ? URLConst::getItemQualityRes(item->quality) : "");
    slot->nametext->text("x" + std::to_string(reward.cnt));
}

// The rewards that are items take the tier's records in turn.
void showTier(const Group& row, const ActivityRewardInfoData& tier)
{
    // i counts slots and rewards, nextItem only the items among them. For an item, a currency and
    // another item, slot 0 takes items[0], slot 1 is drawn from its type and slot 2 takes
    // items[1]. An item reward without a record left hides its slot.
    for (size_t i = 0, nextItem = 0; i < RULE_SLOTS; ++i) {
        const Ref<Group> slot = row.named("bc_Bonus" + std::to_string(i));
        const bool isItem = i < tier.rewards.size() && tier.rewards[i].type == CurrencyConst::ITEM;
        slot->visible(isItem ? nextItem < tier.items.size() : i < tier.rewards.size());
        if (slot->visible()) showBonus(slot, tier.rewards[i], isItem ? &tier.items[nextItem++] : nullptr);
    }
}

class BcArenaRule : public BcArenaRuleBaseCell {
    using BcArenaRuleBaseCell::height;
    // Measured to the end of the last visible row, so that hidden places add no empty space.
    double height() const override { return bonusRank->y() + placesEnd_; }

    void fill(const Value& data) override
    {
        const auto& rules = data.as<ArenaRules>();
        const auto& tiers = rules.arenaRewards;
        rankNum->text(getLang("arenarule_rank", {rules.curRank}));
        maxrankNum->text(getLang("arenaRanking", {rules.maxRank}));
        // Also the offset of the first place in the tiers: place 0 reads tiers[1] when the player
        // has a tier of their own, else tiers[0].
        const size_t own = rules.hasReward == 1 && !tiers.empty() ? 1 : 0;
        showTier(*bonusList, own ? tiers.front() : ActivityRewardInfoData());
        bonusList_none->visible(!own);
        // Starts again for each fill, since the new data may have fewer places than the last.
        placesEnd_ = 0;
        for (size_t place = 0; place < RULE_PLACES; ++place) {
            const Ref<Group> row = bonusRank->named("rank_" + std::to_string(place));
            row->visible(own + place < tiers.size());
            if (!row->visible()) continue;
            make<ArenaPlaceBaseProxy>(row)->rankNumber->text(getLang("arena_place", {int32_t(place) + 1}));
            showTier(*row, tiers[own + place]);
            placesEnd_ = row->y() + row->height();
        }
    }

    double placesEnd_ = 0;  // below the last place that has a reward
};

}  // namespace

class ArenaRulePanel : public DialogPanel<ArenaRuleBasePanel> {
    void configUI() override { baseWindow_bcList->setCellRender<BcArenaRule>(); }
};

void ArenaRuleView::request() { ArenaCGMessage::CG_ARENA_RULE(); }

void ArenaRuleView::gc_arena_rule(ArenaRules rules)
{
    panel().baseWindow_bcList->dataProvider(std::vector{std::move(rules)});
    open();
}
