/*
 * Fills the rows of the secretary list, two secretaries side by side or a divider. BcCharCell
 * hands each half to a BcCharProxy, which shows the six slots of an employed secretary through
 * NotgotItemProxy and the fragments of the others. Cells are reused, so setData switches parts off
 * as well as on. The status stored there also decides later what a tap does.
 */
#include "features/secr/BcCharCell.h"

#include "core/alert/question.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/growth/CharBaseView.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"

void NotgotItemProxy::init()
{
    BcCharSlotBaseProxy::init();
    item_ = make<ItemProxy>(targetGroup);
}

void NotgotItemProxy::setData(const Value& slot)
{
    using namespace SecrConst;
    targetGroup->visible(slot.is<ItemInfoData>());
    if (!slot.is<ItemInfoData>()) return;
    const int32_t state = slot.as<ItemInfoData>().sctype;
    // Only SCTYPE_0 shows the slot's item. In other states the icon is cleared, or the item of the
    // secretary shown here before would remain.
    if (state == SCTYPE_0)
        item_->setData(slot, false);
    else
        item_->setIcon("", 0);
    itemCanuse->visible(canBeFilled(state));
    itemNouse->visible(isLacking(state));
}

void BcCharProxy::init()
{
    BcCharBaseProxy::init();
    head_ = make<SecretaryHeadProxy>(faceGroup);
    for (const Ref<Group>& slot :
         {notgot_itemGroup1, notgot_itemGroup2, notgot_itemGroup3, notgot_itemGroup4, notgot_itemGroup5, notgot_itemGroup6})
        slots_.push_back(make<NotgotItemProxy>(slot));
    targetGroup->onTap({this, &BcCharProxy::tapped});
    part("dot", dot0);
    part("nameBg", nameText);  // it stands on the entry's own ground
}

void BcCharProxy::setData(const Value& secretary)
{
    using namespace SecrConst;
    secretary_ = secretary;
    status_ = secretary[JOB_STATUS].integer();
    const bool isEmployed = status_ == HAVE_SECR, isReady = status_ == CAN_HAVE_SECR;

    head_->setData(secretary);
    faceGroup_faceLv->visible(isEmployed);
    faceGroup_faceStars->visible(isEmployed);
    faceGlay->visible(!isEmployed && !isReady);
    bgReady->visible(isReady);
    nameText->text(getSecrName(secretary));
    dot0->visible(SecrController::canImprove(secretary));

    notgot->visible(isEmployed);
    for (int slot = 0; slot < int(slots_.size()); ++slot) slots_[slot]->setData(secretary[ITEMS][slot]);

    const int32_t own = secretary[OWN_FRAGS].integer(), needed = secretary[JOB_NEED_FRAGS].integer();
    got->visible(!isEmployed);
    // 15 of 60 fragments fill the bar to 0.25. When none are needed it is full, which also avoids
    // a division by zero.
    got_barPiece->num(needed > 0 ? double(own) / needed : 1);
    got_barPiece->text(isReady ? getLang("lang_14") : StringUtils::outOf(own, needed));
}

void BcCharProxy::tapped()
{
    if (status_ == SecrConst::CAN_HAVE_SECR) return askToRecruit();
    // Neither view is told who was tapped, so the choice is stored before one of them is shown.
    // Someone who is not employed and not ready leads to the stages instead of her own page.
    Controller::secr().curSelectSecrId = secretary_[SecrConst::ID].id();
    if (status_ != SecrConst::HAVE_SECR) return View::Any::getStageView().show();
    View::charBaseView().showState();
}

void BcCharProxy::askToRecruit()
{
    // Stored before the question is answered, so it stays set even when the player declines.
    Controller::secr().charGetNewSecrTempId = secretary_[SecrConst::TMPID].integer();
    Alert::ask(getLang("lang_50", {secretary_[SecrConst::JOBNEEDMONEYCNT]}),
               [id = secretary_[SecrConst::ID].id()] { SecrCGMessage::CG_SECR_JOB(id); });
}

void BcCharCell::configUI()
{
    proxyList_ = {make<BcCharProxy>(left), make<BcCharProxy>(right)};
    part("proxyList", proxyList_);
    part("getCharByIndex", [this](const Value& index) { return part("proxyList")[index.integer()]; });
}

void BcCharCell::fill(const Value& row)
{
    divider->visible(row.is<CellStyleData>());
    for (int index = 0; index < PROXY_NUM; ++index) {
        const Value secretary = row[index];
        // The last row of a group may hold one secretary only; its right half is then hidden, not
        // left with old content.
        getCharByIndex(index).targetGroup->visible(!secretary.isNone());
        if (!secretary.isNone()) getCharByIndex(index).setData(secretary);
    }
}
