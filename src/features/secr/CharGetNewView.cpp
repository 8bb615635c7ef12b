/*
 * Passes a newcomer to the panel, but not before its opening has finished. Until settled runs,
 * present keeps her in waiting_; afterwards she goes straight to the panel. closing undoes all of
 * this, so the next opening waits again.
 */
#include "features/secr/CharGetNewView.h"

#include "core/mvc/registry.h"
#include "features/secr/CharGetNewPanel.h"
#include "features/secr/CharListView.h"
#include "model/SecrConst.h"

DEFINE_SCREEN(charGetNewView, CharGetNewView)

void CharGetNewView::setData(const Value& secretary, bool isHave, int32_t chipNum)
{
    using namespace SecrConst;
    // Both kinds of secretary end in the same Newcomer; one from the store is read by keys, and
    // her name is built with her quality.
    if (secretary.is<SecrInfoData>()) return setData(secretary.as<SecrInfoData>(), isHave, chipNum);
    const int32_t quality = secretary[INITQUALITY].integer();
    present({getSecrName(secretary[NAME].text(), quality), secretary[CARD].text(), secretary[SECRTYPE].integer(), quality,
             secretary[INITSTAR].integer(), isHave, chipNum});
}

void CharGetNewView::setData(const SecrInfoData& secretary, bool isHave, int32_t chipNum)
{
    present({secretary.name, secretary.card, secretary.secrType, secretary.initQuality, secretary.initStar, isHave, chipNum});
}

void CharGetNewView::present(Newcomer newcomer)
{
    if (started_)
        panel().setData(newcomer);
    else
        waiting_ = std::move(newcomer);
}

void CharGetNewView::opened() { panel().showWelcome(false); }

void CharGetNewView::settled()
{
    started_ = true;
    // The list is hidden while the newcomer is presented. The reference is weak, since the list
    // may be gone before closing shows it again.
    if (View::charListView().isOpen()) hiddenList_ = View::charListView().content();
    if (hiddenList_) hiddenList_->visible(false);
    if (auto newcomer = std::exchange(waiting_, {})) panel().setData(*newcomer);
}

void CharGetNewView::closing()
{
    if (auto list = std::exchange(hiddenList_, {})) list->visible(true);
    panel().removeCard();
    panel().clearEffect();
    started_ = false;
    waiting_.reset();
}

void CharGetNewView::closed() { notify(NotificationConst::NOTIFY_GO_ON_SHOW_GIVE_SECR_EFFECT); }
