/*
 * Requests the activities on a refresh and paints what ActivityController hands to the panel: the
 * icons, then the details of the entered activity, and both lists again after a claim. Of all this
 * the panel itself remembers just the id of the activity shown, to tell another one from a repeat.
 */
#include "features/activity/ActivitiesView.h"

#include "core/mvc/registry.h"
#include "core/net/Stamp.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/activity/ActivityMessage.h"
#include "features/activity/activityCells.h"

DEFINE_SCREEN(activitiesView, ActivitiesView)

namespace {

std::string dateAndTime(Long ms)
{
    return StringUtils::getYearMonthDayByMilliseconds(ms.toNumber()) + StringUtils::getHoursAndMin(ms.toNumber());
}

}  // namespace

void ActivitiesView::refresh() { ActivityCGMessage::CG_ACTIVITY_LIST(); }

void ActivitiesPanel::configUI()
{
    panelEffectType = PanelEffect::slide;
    gActivities_bList->setCellRender<BcAcListCell>();
    gActivities_rlist->setCellRender<BcActivitieCell>();
}

void ActivitiesPanel::setBList(const std::vector<ActivityInfoData>& activities) { gActivities_bList->dataProvider(activities); }

void ActivitiesPanel::setData(const ActivityDetails& activity)
{
    gActivities_activitieName->text(activity.name);
    gActivities_activitieInfo->text(activity.actDesc);
    gActivities_beginTime->text(dateAndTime(activity.startTime));
    gActivities_endTime->text(dateAndTime(activity.endTime));
    // The server's time comes in seconds, the formatter takes milliseconds.
    gActivities_dateInfo->text(getLang("lang_25") + "：" +
                               StringUtils::getYearMonthDayByMilliseconds(Stamp::getServerNowSec() * 1000.0));
    gActivities_rlist->dataProvider(activity.tiers);
    // exchange() stores the new id and yields the old one. The list is sent to its top just for
    // another activity, not when the same one is filled anew.
    if (std::exchange(id_, activity.id) != activity.id) gActivities_rlist->updateListPositionByPosition(0);
}

// The texts and id_ stay as they are, since a claim changes statuses alone.
void ActivitiesPanel::updateData(const std::vector<ActivityInfoData>& activities,
                                 const std::vector<ActivityRewardInfoData>& tiers)
{
    gActivities_bList->dataProvider(activities);
    gActivities_rlist->dataProvider(tiers);
}
