/*
 * Compares a secretary before and after a star-up, with two heads that differ in their stars and
 * up to four rows of growth. setData() has present() supply her record, then the panel fills heads
 * and rows from it. The glow around the new head is added when the screen has settled and removed
 * as it closes.
 */
#include "features/growth/CharStarupResultView.h"

#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "layouts/growth_results.h"
#include "model/PlayerConst.h"
#include "model/SecrConst.h"
#include "widgets/heads.h"
#include "widgets/parts.h"

DEFINE_SCREEN(charStarupResultView, CharStarupResultView)

class CharStarupResultPanel : public DialogPanel<CharStarupResultBasePanel> {
public:
    void setData(const Value& her, int32_t oldStar, int32_t newStar, const std::vector<SecrResultInfoData>& growProps)
    {
        showHead(starupMain_faceGroupBefore, her, oldStar);
        showHead(starupMain_faceGroupAfter, her, newStar);
        // Rows are matched to growProps by position, not by key, so the list must come in this
        // order: Str, Inte, Agi, Vit.
        const Row rows[] = {{*starupMain_starupStrBefore, *starupMain_starupArrow2, *starupMain_starupStrAfter},
                            {*starupMain_starupInteBefore, *starupMain_starupArrow3, *starupMain_starupInteAfter},
                            {*starupMain_starupAgiBefore, *starupMain_starupArrow4, *starupMain_starupAgiAfter},
                            {*starupMain_starupVitBefore, *starupMain_starupArrow5, *starupMain_starupVitAfter}};
        // A list of two entries fills two rows and hides the others; entries past the fourth are
        // ignored.
        for (size_t i = 0; i < std::size(rows); ++i)
            showGrowth(rows[i], i < growProps.size() ? &growProps[i] : nullptr, her[SecrConst::LEVEL].integer());
    }

    void addHeadIconEffect()
    {
        Group& head = *starupMain_faceGroupAfter;
        glow_ = SkeletonManager::showEffect(URLConst::UI_HEADICON, &head, head.width() / 2, head.height() / 2, true, false);
        // Moved to the bottom of the group, so that the glow lies behind the head and doesn't
        // cover it.
        head.addAt(glow_, 0);
    }

    void removeHeadIconEffect() { discard(glow_); }

private:
    struct Row {
        Text& before;
        SkinImage& arrow;
        Text& after;
    };

    // The stars are set after setData(), so that the given count stands and not the one in her
    // record, which is the same for both heads.
    static void showHead(const Ref<Group>& group, const Value& her, int32_t stars)
    {
        const auto head = make<SecretaryHeadProxy>(group);
        head->setData(her);
        head->setFaceStars(URLConst::getSecrStarsRes(stars));
    }

    static void showGrowth(const Row& row, const SecrResultInfoData* growth, int32_t level)
    {
        row.before.visible(growth);
        row.arrow.visible(growth);
        row.after.visible(growth);
        if (!growth) return;
        // Unpacks by position, so it depends on the field order of SecrResultInfoData.
        const auto& [key, before, after] = *growth;
        const std::string name = getLang(PlayerConst::getAttributeNameByAttributeKey(key));
        row.before.text(getLang("starupSort", {name, StringUtils::decimal(before)}));
        // The last number is the gain over all her levels: growth from 1.5 to 2 at level 30 gives
        // 0.5 * 30 = 15.
        row.after.text(
            getLang("starupValue", {StringUtils::decimal(after), name, StringUtils::decimal((after - before) * level)}));
    }

    Ref<SkeletonSprite> glow_;
};

void CharStarupResultView::setData(Long secrId, int32_t oldStar, int32_t newStar,
                                   const std::vector<SecrResultInfoData>& growProps)
{
    // The copied list outlives this call, should the callback run later.
    present(secrId, [=, this](const Value& secretary) { panel().setData(secretary, oldStar, newStar, growProps); });
}

void CharStarupResultView::settled() { panel().addHeadIconEffect(); }
void CharStarupResultView::closing() { panel().removeHeadIconEffect(); }
