/*
 * Lets the player arrange the formation that defends in the arena. Opening the screen points both
 * the picker and the shared PartyEditor at TYPE_ARENA_DEFEND, and the two notifications heard
 * there keep the board current. Edits reach the formation's data as they are made, so saving
 * merely checks that somebody is in it, has the arena controller save it, announces completion and
 * closes.
 */
#include "features/party/ArenaSetPartyView.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/arena/ArenaController.h"
#include "features/fight/BattleConst.h"
#include "features/party/PartyEditor.h"
#include "features/party/StagePartyView.h"
#include "features/pve/BattleSecrData.h"
#include "features/secr/SecrController.h"
#include "layouts/party.h"

DEFINE_SCREEN(pveDeploy, ArenaSetPartyView)

class ArenaSetPartyPanel : public ArenaSetPartyBasePanel {
public:
    Ref<PartyEditor> editor;

private:
    void configUI() override
    {
        panelType(PanelType::dialog);
        panelEffectType = PanelEffect::slide;
        editor = make<PartyEditor>(*this, *baseMain);
        baseMain_btnChallenge->onClick = btnClose->onClick = {this, &ArenaSetPartyPanel::save};
    }

    void save()
    {
        const BattleSecrData& defence = Controller::secr().battleSecrData(BattleConst::TYPE_ARENA_DEFEND);
        // With nobody in the defence the alert appears and the panel stays open; nothing is saved
        // or announced.
        if (defence.getBattleSecrList().empty()) return Alert::confirm(getLang("setAreanDefparty"));
        Controller::arena().saveDefence();
        notify(NotificationConst::NOTIFY_PVP_DEPLOY_COMPLETE);
        close();
    }
};

void ArenaSetPartyView::opened()
{
    View::stageparty().deployDataType = BattleConst::TYPE_ARENA_DEFEND;  // for the picker
    hear(NotificationConst::NOTIFY_UPDATE_STAGE_PARTY, {panel().editor.get(), &PartyEditor::onUpdateStagePartyHandler});
    hear(NotificationConst::SAVE_SECR_DATA_COMPLETE, {panel().editor.get(), &PartyEditor::refresh});
    panel().editor->edit(BattleConst::TYPE_ARENA_DEFEND);
}

// Takes off the mask and forgets a half-made swap.
void ArenaSetPartyView::closing() { panel().editor->isChangeSecr(false); }
