#pragma once
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/Notification.h"
#include "core/ui/controls/buttons.h"
#include "core/ui/controls/widgets.h"
#include "features/fight/BattleConst.h"
#include "widgets/Team.h"

class BattleSecrData;

// Edits a formation on a "party_board": picks, removes, swaps, and fills it with the strongest. Every change goes to the
// formation at once, and the board shows what that holds.
class PartyEditor : public engine::Object {
public:
    // While slots are swapped, a mask lies over the whole panel but for them.
    PartyEditor(Group& panel, Group& board);

    void edit(int32_t deployType);
    void refresh();
    void onUpdateStagePartyHandler(const Notification& picked);  // NOTIFY_UPDATE_STAGE_PARTY
    void isChangeSecr(bool on);                                  // swap mode

    const Ref<Team> team;

private:
    BattleSecrData& formation() const;
    bool isTower() const;
    void fillWithStrongest();
    void tapped(int32_t slot);
    void chooseFirst(int32_t slot);

    Group &panel_, &board_;
    Ref<Text> power_;
    Ref<Button> swapButton_;
    Ref<Group> swapGround_;
    Ref<HollowMask> mask_;
    std::vector<Ref<SkeletonSprite>> arrows_;
    int32_t deployType_ = BattleConst::TYPE_PVE;
    int32_t selected_ = -1;  // the slot for which the picker was opened
    int32_t first_ = -1;     // of the two that are to be swapped
};
