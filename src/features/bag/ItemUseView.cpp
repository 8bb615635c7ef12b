/*
 * Lists the secretaries and feeds them the stack in ItemController's selectedItemInfo. A tap takes
 * one piece and sends it; a hold takes a piece at each repeat and sends them all as one use when
 * it ends. Meanwhile the cell forecasts the experience itself, and fill() starts again from the
 * server's values. The view opens once the secretaries are there, and afterwards passes news of
 * them and of the bag on to the panel.
 */
#include "features/bag/ItemUseView.h"

#include "core/alert/Alert.h"
#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/ui/panels/stretch.h"
#include "features/bag/ItemController.h"
#include "features/growth/feeding.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"
#include "widgets/Gesture.h"
#include "widgets/ItemProxy.h"
#include "widgets/heads.h"

DEFINE_SCREEN(itemUseView, ItemUseView)

namespace {

constexpr double FED_ROW_PITCH = 114, FED_ROWS_SEEN = 4.6;

// Points into the shared record, not to a copy, so a write through it reaches whoever else holds
// that record.
ItemInfoData* stackInUse() { return Controller::item().selectedItemInfo.is<ItemInfoData>(); }

// A secretary with her experience, which climbs ahead of the server's while she is held.
class BcCharItemUseCell : public BcCharItemUseBaseCell {
    void configUI() override
    {
        head_ = make<SecretaryHeadProxy>(faceGroup);
        gesture_ = Gesture::on(*this);
        gesture_->onPress = [this](Point) {
            // Stack and secretary are fixed at the press, so the pieces of a hold go to the one it
            // began on.
            feeding_ = {Controller::item().selectedItemInfo, secrId_};
            ranOut_ = false;
        };
        gesture_->onTap = {this, &BcCharItemUseCell::useOne};
        gesture_->onRepeat = [this](int) { step(); };
        gesture_->onHoldEnd = {this, &BcCharItemUseCell::endHold};
        on(ComponentEvent::TRIGGERED, [this] {
            if (ranOut_) Alert::showText(getLang("lang_107"));
        });
    }

    void fill(const Value& secretary) override
    {
        // A cell given another secretary forgets the level shown, or the difference between the
        // two would pass for a level gained.
        if (std::exchange(secrId_, secretary[SecrConst::ID].id()) != secretary[SecrConst::ID].id()) shownLevel_.reset();
        head_->setData(secretary);
        nameText->text(SecrConst::getSecrName(secretary));
        forecast_ = ExpForecast::of(secretary);
        // News may come in the middle of a hold. The pieces not yet sent are added again on top of
        // the new values, so the bar does not fall back.
        for (int32_t piece = 0; piece < held_; ++piece) forecast_.gain(feeding_.expOfOne());
        showForecast();
    }

    bool takeOne()
    {
        // The count has already fallen in the shared record, so the panel need only show it again.
        if (!feeding_.takeOne()) return false;
        View::itemUseView().panel().showStack();
        return true;
    }

    void useOne()
    {
        if (takeOne())
            feeding_.send();
        else
            Alert::showText(getLang("lang_107"));
    }

    void step()
    {
        ranOut_ = !takeOne();
        // ranOut_ stays set until the next press, so that a trigger after the hold can tell the
        // player as well.
        if (ranOut_) {
            Alert::showText(getLang("lang_76"));
            return gesture_->endHold();
        }
        ++held_;
        // Drawn before the gain, so during a hold the bar is one piece behind the number: at the
        // third step it shows two. endHold() draws the full forecast.
        showForecast();
        forecast_.gain(feeding_.expOfOne());
    }

    void endHold()
    {
        // held_ is cleared first, so that the number vanishes and a later fill() does not add
        // these pieces again. A hold that took nothing sends nothing.
        if (std::exchange(held_, 0) > 0) feeding_.send();
        showForecast();
    }

    void showForecast()
    {
        // The first level shown is compared with itself and counts as no change; after that a step
        // from 4 to 5 plays the effect.
        const bool isAnother = std::exchange(shownLevel_, forecast_.level).value_or(forecast_.level) != forecast_.level;
        if (isAnother && !View::itemUseView().panel().isFirstOpen())
            SkeletonManager::showEffect(URLConst::UI_LVUP2, this, faceGroup->x() + faceGroup->width() / 2,
                                        faceGroup->y() + faceGroup->height() / 2, false);
        faceLv->text(URLConst::getLevStr(forecast_.level));
        barPiece->num(forecast_.fraction());
        barPiece->text(forecast_.text());
        useNum->text(held_ > 0 ? std::to_string(held_) : "");
    }

    Ref<SecretaryHeadProxy> head_;
    Ref<Gesture> gesture_;
    Long secrId_;
    Feeding feeding_;
    ExpForecast forecast_;
    std::optional<int32_t> shownLevel_;  // of this secretary: a cell that passes to another has gained no level
    int32_t held_ = 0;                   // pieces of the hold under way
    bool ranOut_ = false;
};

}  // namespace

void ItemUseView::request()
{
    // Subscribed before the request goes out, so the answer finds a listener.
    hear(NotificationConst::SAVE_SECR_DATA_COMPLETE, {this, &ItemUseView::secretariesCame});
    if (Controller::secr().isHaveSecrData())
        open();
    else
        SecrCGMessage::CG_SECR_DATA_LIST();
}

void ItemUseView::opened()
{
    hear(NotificationConst::UPDATE_SECR_DATA_COMPLETE, {&panel(), &ItemUsePanel::updateData});
    hear(NotificationConst::OPEN_BAG_PANEL, {this, &ItemUseView::bagChanged});
    panel().setData();
}

void ItemUseView::secretariesCame()
{
    // The same notification ends the first wait and also brings later lists, which must not open
    // the view again.
    if (isOpen())
        panel().updateData();
    else
        open();
}

void ItemUseView::bagChanged()
{
    if (!stackInUse()) return;
    ItemController& bag = Controller::item();
    // A stack that is gone keeps its record with a count of 0, so the panel can still name it.
    // Otherwise the new record replaces the old one, whose count no longer follows the bag.
    if (const Value told = bag.stackOf(stackInUse()->uuid); told.isNone())
        stackInUse()->ownCnt = 0;
    else
        bag.selectedItemInfo = told;
    panel().showStack();
}

void ItemUsePanel::configUI() { useBox_btnClose->onClick = {this, &BasePanel::close}; }

void ItemUsePanel::setData()
{
    useBox_charListUseitem->setCellRender<BcCharItemUseCell>();  // new cells, which remember no level
    showRows();
    stretchToRows(*this, *useBox_charListUseitem, FED_ROW_PITCH, FED_ROWS_SEEN);
    showStack();
}

void ItemUsePanel::updateData()
{
    // Cleared before the rows are filled, because the cells ask for it while they draw their
    // levels.
    isFirstOpen_ = false;
    showRows();
}

void ItemUsePanel::showRows() { useBox_charListUseitem->dataProvider(Controller::secr().haveSecrList()); }

void ItemUsePanel::showStack()
{
    const ItemInfoData* stack = stackInUse();
    if (!stack) return;
    make<ItemProxy>(useBox_itemIcon)->setIcon(stack->icon, stack->quality);
    useBox_itemName->text(nameInItsColour(*stack));
    useBox_itemLeft->text(getLang("holdNum", {stack->ownCnt}));
}
