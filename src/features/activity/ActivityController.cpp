/*
 * Holds the activities and the details of the one entered last, and brings the server's answers to
 * the screen. A list that isn't empty opens the screen and enters an activity at once, whose
 * answer then fills the details. The answer to a claim changes one tier, from which the activity's
 * own status is derived.
 */
#include "features/activity/ActivityController.h"

#include <algorithm>

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/activity/ActivitiesView.h"
#include "features/activity/ActivityMessage.h"

DEFINE_CONTROLLER(activity, ActivityController)

void ActivityController::destory()
{
    activities_.clear();
    entered_ = {};
}

void ActivityController::enter(int32_t id)
{
    chosenId_ = id;
    ActivityCGMessage::CG_ACTIVITY_ENTER(id);
}

// Claims from the activity whose details have arrived. chosenId_ may already be ahead of them, and
// the tier belongs to entered_.
void ActivityController::claim(int32_t tier) { ActivityCGMessage::CG_ACTIVITY_REWARD(entered_.id, tier); }

void ActivityController::gc_activity_list(std::vector<ActivityInfoData> activities)
{
    activities_ = std::move(activities);
    ActivitiesView& screen = View::activitiesView();
    if (screen.wasLeft()) return;
    if (activities_.empty()) {
        screen.close();
        return Alert::showText(getLang("lang_92"));
    }
    // Worked out before openAnyway(), which may change isOpen(). A choice that is no longer in the
    // list gives way to the first activity.
    const bool stays = screen.isOpen() && std::ranges::count(activities_, chosenId_, &ActivityInfoData::id) > 0;
    if (!screen.openAnyway()) return;
    screen.panel().setBList(activities_);
    enter(stays ? chosenId_ : activities_.front().id);
}

void ActivityController::gc_activity_enter(ActivityDetails activity)
{
    entered_ = std::move(activity);
    if (View::activitiesView().openAnyway()) View::activitiesView().panel().setData(entered_);
}

void ActivityController::gc_activity_reward(int32_t id, int32_t tier, int32_t status)
{
    // An answer for an activity that is no longer the entered one, or for a tier out of range,
    // changes nothing.
    if (id != entered_.id || tier < 0 || tier >= std::ssize(entered_.tiers)) return;
    entered_.tiers[size_t(tier)].status = status;
    // Tiers with the statuses 1, 1, 0 become 2, 1, 0 after a first claim, and the icon stays
    // claimable; 2, 2, 0 after the second makes it unfinished.
    const bool hasMore = std::ranges::count(entered_.tiers, ActivityConst::CLAIMABLE, &ActivityRewardInfoData::status) > 0;
    for (ActivityInfoData& activity : activities_)
        if (activity.id == id) activity.status = hasMore ? ActivityConst::CLAIMABLE : ActivityConst::UNFINISHED;
    if (View::activitiesView().openAnyway()) View::activitiesView().panel().updateData(activities_, entered_.tiers);
}
