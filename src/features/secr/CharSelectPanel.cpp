/*
 * Lets the player pick a secretary, or the empty place, for a party. The panel takes the owned
 * secretaries of the chosen tab, sorts them by battle power and puts the empty place in front.
 * Each cell works out whether its secretary may be taken, and a tap on a free one sends the choice
 * as a notification. CharSelectView hears the same notification and closes.
 */
#include "features/secr/CharSelectPanel.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/fight/BattleConst.h"
#include "features/party/StagePartyView.h"
#include "features/pve/BattleSecrData.h"
#include "features/secr/CharSelectView.h"
#include "features/secr/SecrController.h"
#include "features/secr/typeTabs.h"
#include "features/tower/TowerController.h"
#include "features/tower/wounds.h"
#include "model/orders.h"
#include "widgets/heads.h"

namespace {

class CharSelectCell : public BcCharSelectSkyBaseCell {
    void configUI() override
    {
        head_ = make<SecretaryHeadProxy>(faceGroup);
        part("faceCharState", faceGroup_charState);
        onTap({this, &CharSelectCell::choose});
    }

    void fill(const Value& row) override
    {
        const bool isSecretary = !row[SecrConst::ID].isNone();
        faceGroup->visible(isSecretary);
        noChar->visible(!isSecretary);
        // Reset for every row, as the empty place skips showSecretary and must not keep the lock
        // of a secretary shown here before.
        isTaken_ = false;
        if (isSecretary) showSecretary(row);
    }

    void showSecretary(const Value& her)
    {
        const Long id = her[SecrConst::ID].id();
        const int32_t deployType = View::stageparty().deployDataType;
        const bool isTower = deployType == BattleConst::TYPE_TOWER;
        const bool isDeath = isTower && Controller::tower().getSecrIsDeathBySecrId(id);
        // The line-up is the one of the party being edited, so a secretary placed in the arena can
        // still be free for the campaign.
        isTaken_ = isDeath || Controller::secr().battleSecrData(deployType).getSecretaryPosbyId(id) != -1;

        head_->setData(her);
        faceGroup_faceGlay->visible(isTaken_);
        faceGroup_charState->visible(isTaken_);
        faceGroup_charState->text(getLang(isDeath ? "lang_51" : "lang_88"));
        faceGroup_charName->text(SecrConst::getSecrName(her));
        faceGroup_charName->visible(!isTower);  // the bars stand there
        showTowerBars(*head_, isTower);
    }

    void choose()
    {
        if (!isTaken_) notify(NotificationConst::NOTIFY_UPDATE_STAGE_PARTY, data(), index(), false);
    }

    Ref<SecretaryHeadProxy> head_;
    bool isTaken_ = false;  // in the party already, or out of the tower's fight
};

}  // namespace

void CharSelectPanel::configUI()
{
    charList->setCellRender<CharSelectCell>();
    typeChoose->onClick = [this] { fill(typeChoose->selectedIndex()); };
    part("entryOf", [this](const Value& tmpId) {  // while she is in view
        return charList->getRenderByIndex(getSecrIndexByTempId(tmpId.integer()));
    });
}

void CharSelectPanel::setData()
{
    typeChoose->select(0);
    fill(0);
}

void CharSelectPanel::fill(int tab)
{
    // A filtered copy, so sorting and inserting leave the store's own list alone. Sorting again
    // matters because property updates change battle power without reordering that list.
    std::vector<Value> entries = secretariesOfTab(Controller::secr().haveSecrList(), tab);
    Order::battlePower(entries);
    // Inserted after sorting, since it is no secretary and has to stay at index 0.
    entries.insert(entries.begin(), CharSelectView::EMPTY_PLACE);
    charList->showFromTop(entries);
}

int CharSelectPanel::getSecrIndexByTempId(int32_t tmpId) const
{
    const Value& entries = charList->dataProvider();
    // Starts at 1 to pass over the empty place, so the best secretary of the tab has index 1.
    for (int index = 1; index < int(entries.size()); ++index)
        if (entries[index][SecrConst::TMPID].integer() == tmpId) return index;
    return -1;
}
