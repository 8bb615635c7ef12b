#pragma once
#include "core/ui/panels/PanelView.h"

struct RaidweekInfoData;

// Tells of an event that is closed today. Who opens it calls show(), then setData().
class EventInfoView : public PanelView {
public:
    void setData(const RaidweekInfoData& event);

protected:
    explicit EventInfoView(int32_t hall) : hall_(hall) {}

private:
    Ref<BasePanel> makePanel() override;

    const int32_t hall_;
};

class Events0MiniinfoView : public EventInfoView {
public:
    Events0MiniinfoView() : EventInfoView(1) {}
};

class Events1MiniinfoView : public EventInfoView {
public:
    Events1MiniinfoView() : EventInfoView(2) {}
};
