/*
 * Shows a formation on a board and turns taps into changes of it. Outside swap mode a tap
 * remembers the slot and opens the picker, whose choice comes back as a notification and is
 * applied to that slot. In swap mode two taps exchange two slots. Each change goes to the
 * BattleSecrData of the current deploy type first, and refresh() then redraws the board from
 * there, so the editor keeps no copy of the members.
 */
#include "features/party/PartyEditor.h"

#include "core/figure/SkeletonManager.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/sys/Global.h"
#include "engine/display/shapes.h"
#include "features/fight/BattleConst.h"
#include "features/pve/BattleSecrData.h"
#include "features/secr/CharSelectView.h"
#include "features/secr/SecrController.h"
#include "features/tower/wounds.h"
#include "widgets/parts.h"

namespace {

constexpr int HOLE_X = 8, HOLE_Y = 220, HOLE_WIDTH = 620, HOLE_HEIGHT = 600;
constexpr double SHADE_ALPHA = 0.7;

}  // namespace

PartyEditor::PartyEditor(Group& panel, Group& board)
    : team(make<Team>(board, "party_", "no_party_")), panel_(panel), board_(board), power_(board.named<Text>("party_power")),
      swapButton_(board.named<Button>("btn_changepotion")), swapGround_(board.named<Group>("swap_ground")),
      mask_(make<HollowMask>())
{
    // The mask begins in the window's corner, the panel in its middle.
    const int left = (Global::WIN_WIDTH - Global::FULL_WIDTH) / 2, top = toInt(Global::WIN_HEIGHT - panel.height()) / 2;
    // The mask's own corner is moved to (-left, -top), so the hole gets left and top added to end
    // up at fixed panel coordinates. With left at 40 the hole begins at 48 inside the mask, the
    // mask stands at -40, and the hole lands at 8 in the panel.
    mask_->drawHollowMask(left + HOLE_X, top + HOLE_Y, HOLE_WIDTH, HOLE_HEIGHT);
    mask_->place(-left, -top);
    mask_->name("swap_mask");

    // The hole is square, the bed that fills it is not: a shade behind the bed keeps the map from shining round its corners.
    const auto shade = make<engine::Quad>(Global::WIN_WIDTH, Global::WIN_HEIGHT, 0x000000);
    shade->place(-left, -top);
    shade->alpha(SHADE_ALPHA);
    swapGround_->addAt(shade, 0);
    swapGround_->visible(false);

    team->onTap = [this](int32_t slot) { tapped(slot); };
    // Swap mode has no flag of its own: it is on while the mask has a parent. tapped() asks the
    // same question, so the mask must not be added or removed elsewhere.
    swapButton_->onClick = [this] { isChangeSecr(!mask_->parent()); };
    board.named<Button>("btn_oneclickparty")->onClick = [this] { fillWithStrongest(); };
}

// Looked up anew on each call, so a change of deployType_ redirects all editing at once.
BattleSecrData& PartyEditor::formation() const { return Controller::secr().battleSecrData(deployType_); }
bool PartyEditor::isTower() const { return deployType_ == BattleConst::TYPE_TOWER; }

void PartyEditor::edit(int32_t deployType)
{
    deployType_ = deployType;
    refresh();
}

void PartyEditor::refresh()
{
    team->showMembers(isTower() ? formation().getSkyScaperBattleSecrList() : formation().getBattleSecrList());
    for (const auto& head : team->heads) showTowerBars(*head, isTower());
    power_->text(getLang("partyPower", {formation().getBattleSecrPower()}));
}

void PartyEditor::fillWithStrongest()
{
    if (isTower())
        formation().getOneKeyToSkyScaperBattleSecrList();
    else
        formation().getOneKeyToBattleSecrList();
    refresh();
}

void PartyEditor::onUpdateStagePartyHandler(const Notification& picked)
{
    const Value entry = picked.args[0];
    if (entry == Value(CharSelectView::EMPTY_PLACE))
        formation().delectBattleSecrDataDic(selected_);
    else if (const Long id = entry[SecrConst::ID].id(); formation().getSecretaryPosbyId(id) == -1)
        formation().addBattleSecrPos(id, selected_);
    refresh();
}

void PartyEditor::isChangeSecr(bool on)
{
    if (on)
        panel_.add(mask_);
    else
        mask_->removeFromParent();
    swapGround_->visible(on);
    swapButton_->label(getLang(on ? "lang_39" : "changePosition"));
    // Entering and leaving both start from no chosen slot, which also hides the arrows and brings
    // the row captions back.
    chooseFirst(-1);
}

void PartyEditor::tapped(int32_t slot)
{
    if (!mask_->parent()) {
        selected_ = slot;
        return View::charSelect().show();
    }
    // The first tap must hit an occupied slot; an empty one passes -1 and the mode goes on
    // waiting. The second may be empty, which moves the member there. Taps on 2 and then 0
    // exchange (2, 0), after which the next pair can be chosen.
    if (first_ == -1) return chooseFirst(team->heads[slot]->data().isNone() ? -1 : slot);
    formation().exchangeBattleSecrDataDic(first_, slot);
    chooseFirst(-1);
    refresh();
}

// Arrows show where she can go. They stand where the rows have their captions.
void PartyEditor::chooseFirst(int32_t slot)
{
    first_ = slot;
    setVisible(slot == -1, board_.named("party_front_F"), board_.named("party_front_B"));
    // The arrows are made at the first choice and then kept, one per head in the same order, so
    // that an arrow's index is its slot.
    if (slot != -1 && arrows_.empty())
        for (const auto& head : team->heads) {
            const Group& place = *head->targetGroup;
            arrows_.push_back(SkeletonManager::showEffect(URLConst::UI_EXCHANGE_EFFECTR, &board_, place.x() + place.width() / 2,
                                                          place.y(), true, false));
        }
    // With slot 2 chosen, all arrows but arrows_[2] show; with -1 none does.
    for (size_t i = 0; i < arrows_.size(); ++i) arrows_[i]->visible(slot != -1 && int32_t(i) != slot);
}
