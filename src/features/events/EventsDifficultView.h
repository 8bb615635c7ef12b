#pragma once
#include "core/ui/panels/PanelView.h"

// The difficulties of an event, and the tries that are left today. It opens when they have come.
class EventsDifficultView : public PanelScreen<class EventsDifficultPanel> {
public:
    int32_t id = 0;  // the event; it stays for the way back from a stage or a battle

private:
    void request() override;
    void showDifficulties(const Notification& note);
    void clear() override { id = 0; }
};
