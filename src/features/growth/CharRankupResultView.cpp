/*
 * Presents a secretary after a rank-up: her card, health and power before and after, and the first
 * of her new skills. setData() hands the filling to present(), which supplies her record. The
 * panel keeps that record, so that news of saved or updated secretaries can redraw the quality and
 * the items while the result is open.
 */
#include "features/growth/CharRankupResultView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/growth/RankItems.h"
#include "layouts/growth_results.h"
#include "widgets/Card.h"
#include "widgets/ItemProxy.h"
#include "widgets/parts.h"

DEFINE_SCREEN(charRankupResultView, CharRankupResultView)

class CharRankupResultPanel : public DialogPanel<CharRankupResultBasePanel> {
public:
    void showSecretary(const Value& her)
    {
        her_ = her;
        card_->showSecretary(her_, false);
        showItems();
    }

    // Reads the kept her_ again instead of fetching a record, so it relies on the record being
    // changed in place.
    void recordChanged()
    {
        card_->updateQuality(her_[SecrConst::QUALITY].integer());
        showItems();
    }

    // Just the first skill is shown. With an empty list the noSkill notice and the items take its
    // place, and front() is never reached.
    void showFirstOf(const std::vector<SecrSkillInfoData>& skills)
    {
        setVisible(!skills.empty(), skillNew, rankupNewskill, rankupSkillname, rankupSkillsec);
        setVisible(skills.empty(), noSkill, newItems);
        if (skills.empty()) return;
        make<ItemProxy>(rankupNewskill)->setIcon(skills.front().icon, 0);
        rankupSkillname->text(skills.front().name);
        rankupSkillsec->text(skills.front().tip);
    }

private:
    void configUI() override
    {
        card_ = cardBase->add(make<Card>());
        onTap({this, &BasePanel::close});
    }

    void showItems()
    {
        const Value slots = her_[SecrConst::ITEMS];
        make<RankItems>(newItems)->setData(slots.items());
    }

    Value her_;
    Ref<Card> card_;
};

// Her new rank may be told after the result.
void CharRankupResultView::request()
{
    using namespace NotificationConst;
    for (uint32_t news : {SAVE_SECR_DATA_COMPLETE, UPDATE_SECR_DATA_COMPLETE})
        hear(news, [this] {
            // The news may also come while no result is on show, when there is no card to correct.
            if (isOpen()) panel().recordChanged();
        });
}

void CharRankupResultView::setData(Long secrId, int32_t oldHp, int32_t newHp, int32_t oldPower, int32_t newPower,
                                   const std::vector<SecrSkillInfoData>& skills)
{
    // Captures by value, so the skills stay valid even if the callback runs after setData() has
    // returned.
    present(secrId, [=, this](const Value& secretary) {
        panel().showSecretary(secretary);
        panel().rankupHp->text(getLang("rankupResultHp", {oldHp, newHp}));
        panel().rankupGs->text(getLang("rankupResultGs", {oldPower, newPower}));
        panel().showFirstOf(skills);
    });
}
