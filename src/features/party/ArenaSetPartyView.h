#pragma once
#include "core/ui/panels/PanelView.h"

// Sets the party that defends the player's rank in the arena. Both of its buttons save it; a tap beside it does not.
class ArenaSetPartyView : public PanelScreen<class ArenaSetPartyPanel> {
    void opened() override;
    void closing() override;
};
