/*
 * Shows one secretary's attributes, her six item slots and her portrait, which is either a card or
 * a standing figure. setData() picks her, shuts off touches and hides the old portrait;
 * updateShowCard() must follow, since touches return once the new portrait is there. The panel
 * keeps her id and asks the store for the record at each use, so updateSecrData() can be called
 * whenever news comes. Rank and star upgrades are just requested here, and their outcome is seen
 * through that news.
 */
#include "features/growth/CharStatePanel.h"

#include "core/alert/Alert.h"
#include "core/figure/SkeletonManager.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/ui/UIConst.h"
#include "core/ui/panels/Screen.h"
#include "core/utils/StringUtils.h"
#include "engine/display/Stage.h"
#include "features/growth/CharBasePanel.h"
#include "features/growth/CharBaseView.h"
#include "features/growth/SpiritEquipView.h"
#include "features/platform/MemoryModeManager.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"
#include "widgets/parts.h"

namespace {

constexpr double FIGURE_SCALE = 1.35;
constexpr double SHADE = 0.6;  // over an item that she lacks

// Acts on the whole detail panel, not on this page alone, so arrows and tabs are held as well.
void takeTouches(bool takes) { View::charBaseView().panel().enabled(takes); }

}  // namespace

void CharStateProxy::init()
{
    CharStateSlotBaseProxy::init();
    item_ = make<ItemProxy>(targetGroup);
    itemFit->alpha(SHADE);
    targetGroup->onTap({this, &CharStateProxy::tapped});
}

// Gives -1 when the slot holds no item, which setData() treats as a slot without state text.
int32_t CharStateProxy::sctype() const
{
    const auto* item = item_->data().is<ItemInfoData>();
    return item ? item->sctype : -1;
}

void CharStateProxy::setData(const Value& slot)
{
    using namespace SecrConst;
    item_->setData(slot, false);
    targetGroup->visible(slot.is<ItemInfoData>());

    const int32_t state = sctype();
    // Every state but SCTYPE_0 is shaded, as that one alone counts as worn.
    itemFit->visible(state != SCTYPE_0);
    itemCanuse->visible(canBeFilled(state));
    itemNouse->visible(isLacking(state));
    itemState->color(state == SCTYPE_2 ? UIConst::COLOR_GOLD : UIConst::COLOR_GREEN);
    switch (state) {
    case SCTYPE_1: return itemState->text(getLang("lang_18"));
    case SCTYPE_2: return itemState->text(getLang("lang_47"));
    case SCTYPE_3:
    case SCTYPE_4: return itemState->text(getLang("lang_20"));
    default: return itemState->text("");
    }
}

// Passes the state along with the item, so the dialog needn't work it out from the slot.
void CharStateProxy::tapped()
{
    View::spiritEquipView().show();
    View::spiritEquipView().setData(item_->data(), index_, sctype(), SpiritEquipView::FROM_SLOT);
}

void CharStatePanel::configUI()
{
    // The order matters: a slot's place in this list becomes its index, and the same index picks
    // its item from her ITEMS.
    for (const Ref<Group>& slot :
         {charSpirits_item1, charSpirits_item2, charSpirits_item3, charSpirits_item4, charSpirits_item5, charSpirits_item6})
        slots_.push_back(make<CharStateProxy>(slot, int32_t(slots_.size())));

    part("smallCard", smallCard_);
    part("bigCard", bigCard_);
    expPlus->onClick = [] { View::Any::charStateUseexpView().show(); };
    pieceSearch->onClick = [] { View::Any::getStageView().show(); };
    btnShowrank->onClick = [] { View::Any::charStateUpitemView().show(); };
    btnFull->onClick = [] { View::Any::stateDataView().show(); };
    btnFullface->onClick = {this, &CharStatePanel::showBigCard};
    btnTochar->onClick = btnTocard->onClick = {this, &CharStatePanel::flipPortrait};
    btnEvo->onClick = [this] { SecrCGMessage::CG_SECR_STAR_UP(secrId_); };
    btnRankup->onClick = [this] {
        Alert::delayWait();
        SecrCGMessage::CG_SECR_QUALITY_UPGRADE(secrId_);
    };
}

// Looked up anew each time, so no caller works on a record that has since been replaced in the
// store.
Value CharStatePanel::record() const { return Controller::secr().getSecrInfoDataBySecrId(secrId_); }

void CharStatePanel::setData(const Value& secrId)
{
    secrId_ = secrId.id();
    // Stays off until showFigure() or the card's load callback turns it on again, so the player
    // can't act while the portrait is missing.
    takeTouches(false);
    hidePortrait();
    updateSecrData();
    showToggles();
}

void CharStatePanel::updateSecrData()
{
    using namespace SecrConst;
    const Value her = record();
    const auto number = [&](int32_t key) { return her[key].integer(); };
    nameText->text(getSecrName(her));
    charLevel->text(getLang("CharLv", {number(LEVEL)}));
    charGs->text(getLang("CharGs", {number(BATTLE_POWER)}));
    charExp->text(getLang("CharExp", {number(EXP)}));

    const int32_t own = number(OWN_FRAGS), needed = number(JOB_NEED_FRAGS);
    pieceBar->num(double(own) / needed);
    // A need of 0 fragments gets a text of its own in place of a count such as 20/50.
    pieceBar->text(needed == 0 ? getLang("lang_75") : StringUtils::outOf(own, needed));
    for (int slot = 0; slot < int(slots_.size()); ++slot) slots_[slot]->setData(her[ITEMS][slot]);

    if (smallCard_) smallCard_->updateStarNum(number(STAR));
    // exchange() stores the new quality and returns the old one, so a change from 3 to 4 updates
    // the card, while 4 to 4 leaves it alone. quality_ is kept up to date even before a card
    // exists.
    if (std::exchange(quality_, number(QUALITY)) != number(QUALITY) && smallCard_) smallCard_->updateQuality(quality_);

    // The buttons must be set before the showReady() calls below, which read their visibility.
    btnRankup->visible(number(QUALITY) < number(MAXQUALITY));
    btnEvo->visible(number(STAR) < number(MAXSTAR));
    ranksDone->visible(!btnRankup->visible());
    starsDone->visible(!btnEvo->visible());
    // Asks the slots for their state, so it has to come after they were filled above. One slot
    // that is empty or in another state is enough to withhold the effect.
    const bool wearsAll = std::ranges::all_of(slots_, [](const auto& slot) { return slot->sctype() == SCTYPE_0; });
    showReady(qualityUpEffect_, URLConst::UI_LVUP4, *btnRankup, wearsAll);
    // Without the test for 0, a secretary who needs no fragments would always seem ready, as own
    // >= 0 holds.
    showReady(starUpEffect_, URLConst::UI_LVUP3, *btnEvo, needed != 0 && own >= needed);
}

// Brings the effect in line with the button and may be called any number of times. A running
// effect is kept, so that each update doesn't restart its animation; one whose button is hidden or
// no longer ready is discarded.
void CharStatePanel::showReady(Ref<SkeletonSprite>& effect, const char* animation, const Component& button, bool isReady)
{
    if (!isReady || !button.visible()) return discard(effect);
    if (effect) return;
    effect = SkeletonManager::showEffect(animation, this, button.x() + button.width() / 2, button.y() + button.height() / 2, true,
                                         false);
    effect->name(&button == btnEvo.get() ? "starUpEffect" : "qualityUpEffect");
}

// Starts from a hidden portrait, then shows the one that isShowCard asks for. The card is made at
// first need and reused for later secretaries, whereas the figure is built anew each time.
void CharStatePanel::updateShowCard()
{
    hidePortrait();
    if (!View::charBaseView().isShowCard) return showFigure();
    if (!smallCard_) {
        // Placed directly above cardBase among the children, so that whatever lay over cardBase
        // still lies over the card.
        addAt(smallCard_ = make<Card>(), size_t(indexOf(cardBase.get())) + 1);
        smallCard_->place(cardBase->x(), cardBase->y());
        smallCard_->onLoadCompleteCallback = [&card = *smallCard_] {
            takeTouches(true);
            // The player may have flipped to the figure while the card was loading; a hidden card
            // must not begin to take input.
            if (card.visible()) card.registerEvent();
        };
    }
    smallCard_->visible(true);
    smallCard_->showSecretary(record(), false);
}

void CharStatePanel::showFigure()
{
    figure_ = cardBase->add(make<Role>());
    figure_->name("figure");
    figure_->scale(FIGURE_SCALE);
    // Centred across, with the feet low in the frame: at a height of 300 the figure is placed at
    // 200 + 50 = 250.
    figure_->place(cardBase->width() / 2, cardBase->height() * 2 / 3 + 50);
    figure_->initRes(record()[SecrConst::CARD].text() + "|" + Role::STAND, {}, true, false);
    takeTouches(true);
}

// The card is merely hidden, to be shown again, but the figure is given up.
void CharStatePanel::hidePortrait()
{
    if (smallCard_) smallCard_->visible(false);
    discard(figure_);
}

void CharStatePanel::flipPortrait()
{
    // The choice is kept in the view and not here, so it holds for the next secretary too.
    View::charBaseView().isShowCard ^= true;
    updateShowCard();
    showToggles();
}

void CharStatePanel::showToggles()
{
    const bool isShowCard = View::charBaseView().isShowCard;
    setVisible(isShowCard, btnFullface, fullfaceCaption, btnTochar, tocharCaption);
    setVisible(!isShowCard, btnTocard, tocardCaption, figureStage, podium);
}

// The big card is added to the screen's prompt layer, outside this page, and further taps are
// ignored while it exists. The page stays visible until the card has loaded, so there is no empty
// moment between them.
void CharStatePanel::showBigCard()
{
    if (bigCard_) return;
    bigCard_ = View::screen().prompt->add(make<Card>());
    bigCard_->funCallback = {this, &CharStatePanel::closeBigCard};
    bigCard_->onLoadCompleteCallback = [this] {
        bigCard_->registerEvent();
        hidePortrait();
        visible(false);
    };
    bigCard_->showSecretary(record(), true);
    bigCard_->drawBg();
}

void CharStatePanel::closeBigCard()
{
    discard(bigCard_);
    visible(true);
    // Needed because the load callback hid the portrait; making the page visible wouldn't bring it
    // back.
    updateShowCard();
}

// The big card is discarded explicitly, as it belongs to the prompt layer and wouldn't go with
// this page. Whether the small card is kept for the next opening depends on MemoryModeManager; if
// it is discarded, updateShowCard() makes another.
void CharStatePanel::leave()
{
    discard(bigCard_);
    discard(qualityUpEffect_);
    discard(starUpEffect_);
    hidePortrait();
    if (!MemoryModeManager::CHCHERES()) discard(smallCard_);
}
