#pragma once
#include "core/ui/panels/PanelView.h"

// Asks who is to take a place in the party that is being edited. The answer is NOTIFY_UPDATE_STAGE_PARTY with the
// secretary of the store or EMPTY_PLACE, the index of that entry, and false.
class CharSelectView : public PanelScreen<class CharSelectPanel> {
public:
    static constexpr char EMPTY_PLACE[] = "kong";

private:
    void opened() override;
};
