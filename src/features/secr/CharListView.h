#pragma once
#include "core/ui/panels/PanelView.h"

// All secretaries: those who can be recruited, the company's own, and those whose fragments are still to be collected.
class CharListView : public PanelScreen<class CharListPanel> {
    void request() override;
    void opened() override;
    void listArrived(Notification& note);

    bool isRenewed_ = false;  // a lost connection, while it is open
};
