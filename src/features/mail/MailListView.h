#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/mail/MailListPanel.h"

// The mailbox. A tap on a row opens its letter above it.
class MailListView : public PanelScreen<MailListPanel> {
public:
    void show() override { toggle(); }
    void updateMailList();  // from the controller, while it is open

private:
    void opened() override;
    void openLetter(const Notification& note);
};
