#pragma once
#include "core/ui/panels/PanelView.h"

// All secretaries: those who can be recruited, the company's own, and those whose fragments are still to be collected.
class CharListView : public PanelScreen<class CharListPanel> {
    void request() override;
    void refresh() override;
    void opened() override;
    void listArrived(Notification& note);

    bool isRefreshed_ = false;  // since it opened: what comes does not leave the player's tab
};
