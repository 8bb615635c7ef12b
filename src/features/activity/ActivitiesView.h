#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/activity/ActivityInfoData.h"
#include "layouts/activities.h"

// The icons of all activities, above the dates, the description and the tiers of one.
class ActivitiesPanel : public ActivitiesBasePanel {
public:
    void setBList(const std::vector<ActivityInfoData>& activities);
    void setData(const ActivityDetails& activity);
    void updateData(const std::vector<ActivityInfoData>& activities, const std::vector<ActivityRewardInfoData>& tiers);

private:
    void configUI() override;

    int32_t id_ = 0;  // of the activity
};

// The controller opens and fills it.
class ActivitiesView : public PanelScreen<ActivitiesPanel> {
    void refresh() override;
};
