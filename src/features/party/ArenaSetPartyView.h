#pragma once
#include "core/ui/panels/PanelView.h"

// Sets the party that defends the player's rank in the arena. Both of its buttons save it; a tap beside it does not.
class ArenaSetPartyView : public PanelView {
    Ref<BasePanel> makePanel() override;
    class PartyEditor& editor();
    void opened() override;
    void closing() override;
};
