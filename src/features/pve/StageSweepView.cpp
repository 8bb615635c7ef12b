/*
 * Offers sweeps of the stage whose detail came last and lists what they brought. The offer fills
 * in the item, the price and the counts; a button then sends the choice between one sweep and
 * many. The answer goes through the controller, which stores experience and money before the list
 * is shown, because the cells take them from there. The counts are renewed with each answer, while
 * the item's name is kept from the offer.
 */
#include "features/pve/StageSweepView.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "features/pve/EliteClears.h"
#include "features/pve/PveController.h"
#include "features/pve/PveMessage.h"
#include "features/town/FunctionList.h"
#include "layouts/stage_sweep.h"
#include "widgets/ItemProxy.h"
#include "widgets/parts.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(stageSweepView, StageSweepView)

namespace {

class BcSweepCell : public BcSweepBaseCell {
    static constexpr int ROW = 5, ITEMS_TOP = 90, ITEM_LINE = 108, LINE_GROWTH = 120;

    // fill changes the height, so the layout's own is kept here; otherwise a cell that is filled
    // again would grow from its last size.
    void configUI() override { oneLineHeight_ = height(); }

    void fill(const Value& row) override
    {
        const auto& drops = row.as<PveSweepInfoData>().items;
        Log::debug("扫荡掉落", int32_t(drops.size()));
        // The index starts at 0, the titles at 1.
        sweepTitle->text(getLang("sweeptitle", {index() + 1}));
        PopularityNum->text(getLang("getPopularity", {Controller::pve().expReward}));
        moneyNum->text(getLang("getMoney", {Controller::pve().moneyReward}));
        while (items_.size() < drops.size()) addItem();
        showEach(items_, drops);
        // Whole lines come from integer division: 5 drops give 4 / 5 = 0 and no growth, 6 give one
        // more line and 120, 11 give two and 240.
        height(oneLineHeight_ + std::max(int(drops.size()) - 1, 0) / ROW * LINE_GROWTH);
        sweepM1->height(height());
    }

    void addItem()
    {
        const int i = int(items_.size());
        const Ref<Group> square = add(make<Group>());
        square->styleName("bc_item");
        // The eighth square has i = 7, so it stands in column 2 of the second line, at y = 90 +
        // 108 = 198.
        square->move(sweepTitle->x() + i % ROW * (square->width() + 1), ITEMS_TOP + i / ROW * ITEM_LINE);
        items_.push_back(make<ItemProxy>(square));
        items_.back()->tip(true);
    }

    std::vector<Ref<ItemProxy>> items_;
    double oneLineHeight_ = 0;
};

void sweep(int32_t howOften) { PveCGMessage::CG_STAGE_SWEEP(FunctionList::functionID, Controller::pve().stageId, howOften); }

}  // namespace

class StageSweepPanel : public DialogPanel<StageSweepBasePanel> {
public:
    void setData(const SweepOfferData& offer)
    {
        // updateCounts puts the name before the count, so it is stored first. The answer to a
        // sweep brings new counts but no name.
        itemName_ = offer.name;
        baseWindow_sweepTen->label(getLang("lang_66", {offer.cnt}));
        showPicture(baseWindow_bcItemGetBonus_base, URLConst::getItemBaseRes(offer.quality));
        showPicture(baseWindow_bcItemGetBonus_image, offer.icon);
        showPicture(baseWindow_bcItemGetBonus_quality, URLConst::getItemQualityRes(offer.quality));
        // The offer has no price; it comes from the stage's detail, which the controller keeps.
        baseWindow_stageCostText->text(getLang("stageCost", {Controller::pve().vitCost}));
        updateCounts(offer.remainCnt, offer.ownCnt);
    }

    void showSweeps(const std::vector<PveSweepInfoData>& sweeps)
    {
        baseWindow_sweepList->showFromTop(sweeps);
        baseWindow_empty->visible(sweeps.empty());
    }

    void updateCounts(int32_t remainCnt, int32_t ownCnt)
    {
        baseWindow_bcItemGetBonus_nametext->text(getLang("getbonesNum", {itemName_, ownCnt}));
        clears->updateRemain(remainCnt);
    }

    Ref<EliteClears> clears;

private:
    void configUI() override
    {
        clears = make<EliteClears>(baseWindow_timesNum, "Times", baseWindow_btnBuy);
        baseWindow_sweepList->setCellRender<BcSweepCell>();
        baseWindow_sweepOne->onClick = [] { sweep(PveConst::SWEEP_ONCE); };
        // The number on this button is the offer's cnt, but the request carries just SWEEP_MANY.
        baseWindow_sweepTen->onClick = [] { sweep(PveConst::SWEEP_MANY); };
    }

    std::string itemName_;
};

void StageSweepView::setData(const SweepOfferData& offer)
{
    if (openAnyway()) panel().setData(offer);
}

// This renews the offer and its counts; the list of drops is left alone.
void StageSweepView::refresh() { PveCGMessage::CG_STAGE_SWEEP_VIEW(FunctionList::functionID, Controller::pve().stageId); }

void StageSweepView::updateSweepList(int32_t remainCnt, int32_t ownCnt, const std::vector<PveSweepInfoData>& sweeps)
{
    panel().showSweeps(sweeps);
    panel().updateCounts(remainCnt, ownCnt);
}

void StageSweepView::opened()
{
    // The list starts out empty, so that the drops of an earlier stage do not show under this one.
    panel().showSweeps({});
    hear(NotificationConst::UPDATE_REF_MESSAGE, {panel().clears.get(), &EliteClears::counterChanged});
}
