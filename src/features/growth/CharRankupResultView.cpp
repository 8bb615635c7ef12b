#include "features/growth/CharRankupResultView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/growth/GrowthDialog.h"
#include "layouts/growth_results.h"
#include "model/SecrConst.h"
#include "widgets/Card.h"
#include "widgets/ItemProxy.h"

DEFINE_SCREEN(charRankupResultView, CharRankupResultView)

namespace {

class CharRankupResultPanel : public GrowthDialog<CharRankupResultBasePanel> {
public:
    void showCard(const Value& her)
    {
        using namespace SecrConst;
        card_->initRes(her[CARD].text(), false, her[SECRTYPE].integer(), her[QUALITY].integer(), her[STAR].integer());
    }

    void showFirstOf(const std::vector<SecrSkillInfoData>& skills)
    {
        for (Component* part :
             std::initializer_list<Component*>{skillNew.get(), rankupNewskill.get(), rankupSkillname.get(), rankupSkillsec.get()})
            part->visible(!skills.empty());
        noSkill->visible(skills.empty());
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

    Ref<Card> card_;
};

}  // namespace

Ref<BasePanel> CharRankupResultView::makePanel() { return make<CharRankupResultPanel>(); }

void CharRankupResultView::setData(Long secrId, int32_t oldHp, int32_t newHp, int32_t oldPower, int32_t newPower,
                                   const std::vector<SecrSkillInfoData>& skills)
{
    present(secrId, [=, this](const Value& secretary) {
        auto& panel = static_cast<CharRankupResultPanel&>(*basePanel());
        panel.showCard(secretary);
        panel.rankupHp->text(getLang("rankupResultHp", {oldHp, newHp}));
        panel.rankupGs->text(getLang("rankupResultGs", {oldPower, newPower}));
        panel.showFirstOf(skills);
    });
}
