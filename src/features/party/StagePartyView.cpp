/*
 * Prepares the party for a stage, the arena or the tower and sends it into battle, with one panel
 * whose look depends on the battle type. setData() stores type, opponent and rank, sees that the
 * formation is read, and fills the panel; from then on PartyEditor handles the changes.
 * challenge() and goBack() branch on the stored type, and closing() writes the formation under it.
 * The set-up must therefore come before either button is of use.
 */
#include "features/party/StagePartyView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/battle/BattleControler.h"
#include "features/party/PartyEditor.h"
#include "features/pve/BattleSecrData.h"
#include "features/pve/PveController.h"
#include "features/pve/PveMessage.h"
#include "features/secr/SecrController.h"
#include "features/tower/TowerMessage.h"
#include "features/town/FunctionList.h"
#include "layouts/party.h"
#include "widgets/maps.h"
#include "widgets/parts.h"

DEFINE_SCREEN(stageparty, StagePartyView)

class StagePartyPanel : public SkyscraperPartyBasePanel {
public:
    void setData(int32_t type)
    {
        const PveController& pve = Controller::pve();
        const bool isArena = type == BattleConst::TYPE_ARENA, isTower = type == BattleConst::TYPE_TOWER;
        // Any type that is neither arena nor tower is treated as a stage, here and in goBack() and
        // challenge().
        const bool isStage = !isArena && !isTower;
        showMap(*map, isStage ? pve.bg : "");
        stageNameText->text(isArena ? getLang("arenaTitle") : pve.name);
        setVisible(!isTower, stageNameText, titileBase);
        towerNote->visible(isTower);
        stageCostText->text(getLang("stageCost", {pve.vitCost}));
        setVisible(isStage, stageCostText, costIcon);
        hint->visible(!isStage);
        editor->edit(type);
    }

    Ref<PartyEditor> editor;

private:
    void configUI() override
    {
        panelEffectType = PanelEffect::slide;
        // The slots lie directly in this panel, so it serves the editor both as the panel to mask
        // and as the board.
        editor = make<PartyEditor>(*this, *this);
        part("secrHeadList", editor->team->heads);
        part("emptySecrHeadList", editor->team->empties);
        // A part that is a function: given a slot number, it looks up the head at that moment and
        // returns its shown group, or null where the slot has no head.
        part("getHeadList", [this](const Value& slot) {  // what it shows
            const Value head = part("secrHeadList")[slot.integer()];
            return head.isNone() ? nullptr : head.as<SecretaryBattleHeadProxy>().shownGroup();
        });
    }
};

Ref<BasePanel> StagePartyView::makePanel()
{
    auto party = make<StagePartyPanel>();
    party->btnClose->onClick = [this] { goBack(); };
    party->btnChallenge->onClick = [this] { challenge(); };
    return party;
}

void StagePartyView::setData(int32_t type, Long opponent, int32_t rank)
{
    // Two fields, as they serve different readers: battleType_ steers this view, while
    // deployDataType is public and is also set by the arena's defence screen.
    battleType_ = deployDataType = type;
    opponent_ = opponent;
    rank_ = rank;
    BattleSecrData& formation = Controller::secr().battleSecrData(type);
    // Reading comes before the panel is filled, since the editor draws what the formation holds at
    // that time. A formation that has been read is not read again, and the tower's is not read
    // here.
    if (type != BattleConst::TYPE_TOWER && !formation.isReadBattleSecrData()) formation.readBattleSecrData(type);
    panel().setData(type);
}

void StagePartyView::setSkyScraperData(int32_t type)
{
    // If the view does not open, the set-up is skipped and the previous type stays.
    if (openAnyway()) setData(type);
}

// Only the tower's wounds came as an answer.
void StagePartyView::refresh()
{
    if (battleType_ == BattleConst::TYPE_TOWER)
        TowerCGMessage::CG_TOWER_DEPLOY();
    else
        open();
}

void StagePartyView::opened()
{
    hear(NotificationConst::NOTIFY_UPDATE_STAGE_PARTY, {panel().editor.get(), &PartyEditor::onUpdateStagePartyHandler});
    hear(NotificationConst::SAVE_SECR_DATA_COMPLETE, {panel().editor.get(), &PartyEditor::refresh});
}

void StagePartyView::closing()
{
    // Zero means that no battle was set up, so there is no formation to write.
    if (battleType_ != 0) Controller::secr().battleSecrData(battleType_).writeBattleSecrData(battleType_);
    panel().editor->isChangeSecr(false);
}

void StagePartyView::goBack() const
{
    if (battleType_ == BattleConst::TYPE_ARENA) return View::Any::arenaView().show();
    if (battleType_ == BattleConst::TYPE_TOWER) return View::Any::skyscraperMapView().show();
    // A stage is not shown directly: the server is asked to enter it again.
    PveCGMessage::CG_STAGE_ENTER(FunctionList::functionID, Controller::pve().stageId);
}

void StagePartyView::challenge() const
{
    PveController& pve = Controller::pve();
    pve.curStageId = -1;
    // The arena's request carries the opponent and the rank but no member ids, so it leaves before
    // the formation is looked at.
    if (battleType_ == BattleConst::TYPE_ARENA) return Controller::battle().CG_ARENA_START(battleType_, opponent_, rank_);

    BattleSecrData& formation = Controller::secr().battleSecrData(battleType_);
    if (battleType_ == BattleConst::TYPE_TOWER) {
        std::vector<Long> ids;
        for (const Value& member : formation.getSkyScaperBattleSecrList()) ids.push_back(member[SecrConst::ID].id());
        // An empty party sends no request, and the button does nothing; the stage branch below
        // keeps to the same rule.
        if (!ids.empty()) Controller::battle().CG_TOWER_START(battleType_, pve.stageCur, ids);
    } else if (const std::vector<Long> ids = formation.getBattleSecrIdList(); !ids.empty()) {
        Controller::battle().CG_STAGE_BATTLE(battleType_, pve.stageId, ids);
    }
}
