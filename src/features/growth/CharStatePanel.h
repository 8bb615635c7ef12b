#pragma once
#include "core/figure/SkeletonSprite.h"
#include "layouts/char_state.h"
#include "widgets/Card.h"
#include "widgets/ItemProxy.h"

// One of the six slots: its item, and what is still to do for it.
class CharStateProxy : public CharStateSlotBaseProxy {
public:
    CharStateProxy(Ref<Group> group, int32_t index) : CharStateSlotBaseProxy(std::move(group)), index_(index) {}
    void init() override;
    void setData(const Value& slot);  // an ItemInfoData; anything else hides it
    int32_t sctype() const;           // -1 without an item

private:
    void tapped();

    const int32_t index_;
    Ref<ItemProxy> item_;
};

// The attributes page of the detail screen. From setData() until her card or figure stands, that screen takes no touches.
class CharStatePanel : public CharStateBasePanel {
public:
    void setData(const Value& secrId);
    void updateSecrData();  // from her record
    void updateShowCard();  // loads her card or her figure, as the player has chosen
    void hidePortrait();
    void leave();  // the screen closes

private:
    void configUI() override;
    Value record() const;
    void showFigure();
    void flipPortrait();
    void showToggles();
    void showReady(Ref<SkeletonSprite>& effect, const char* animation, const Component& button, bool isReady);
    void showBigCard();
    void closeBigCard();

    Long secrId_;
    int32_t quality_ = 0;  // as the small card has it
    std::vector<Ref<CharStateProxy>> slots_;
    Ref<Card> smallCard_, bigCard_;
    Ref<Role> figure_;
    Ref<SkeletonSprite> qualityUpEffect_, starUpEffect_;
};
