/*
 * Declares the popup that presents a newcomer; setData starts it, and removeCard and clearEffect
 * end it early.
 */
#pragma once
#include "core/figure/SkeletonSprite.h"
#include "engine/base/Timer.h"
#include "layouts/char_getNew.h"
#include "widgets/Card.h"

struct Newcomer;

class CharGetNewPanel : public PromptPanel<CharGetNewBasePanel> {
public:
    void setData(const Newcomer& newcomer);  // her card comes, above everything
    void showWelcome(bool shown);            // all that waits behind the card
    void removeCard();
    void clearEffect();
    void destroy() override;

private:
    void configUI() override;
    void spinIn();
    void settle();
    void reveal();

    // Kept from setData until reveal, which loads the figure by it.
    std::string secrRes_;
    Ref<Card> card_;
    Ref<Role> role_;
    Ref<SkeletonSprite> burst_;
    // Takes the place of the spin in low memory mode.
    engine::Timer settling_;
};
