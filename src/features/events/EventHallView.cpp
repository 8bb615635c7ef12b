/*
 * Shows a hall's events once the server has sent them. request() notes the hall and asks; the
 * answer arrives as a notification, fills the parts of the layout and only then opens the hall. An
 * event's button leads on to its difficulties or to a popup about it, depending on isOpen.
 */
#include "features/events/EventHallView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/battle/BattleControler.h"
#include "features/events/EventInfoView.h"
#include "features/events/EventsDifficultView.h"
#include "features/events/RaidweekController.h"
#include "features/events/RaidweekMessage.h"
#include "features/town/FunctionList.h"
#include "layouts/event_halls.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(events0BaseView, Events0BaseView)
DEFINE_SCREEN(events1BaseView, Events1BaseView)

namespace {

void enterEvent(const RaidweekInfoData& event)
{
    if (event.isOpen == 1) {
        // The id comes before show(), because the screen's request sends it to the server.
        View::eventsDifficultView().id = event.id;
        return View::eventsDifficultView().show();
    }
    // Values other than 0 and 1 lead nowhere.
    if (event.isOpen != 0) return;
    EventInfoView* popup = &View::events0MiniinfoView();
    if (Controller::raidweek().activityID == 2) popup = &View::events1MiniinfoView();
    popup->show();
    popup->setData(event);
}

void showEvent(const Ref<Group>& place, const RaidweekInfoData& event)
{
    const auto part = make<EventPartBaseProxy>(place);
    showPicture(part->partBg, event.bg);
    part->partDesc->text(event.name);
    part->partState->text(event.isOpen == 0 ? getLang("events_closed") : getLang("events_enter"));
    part->btnPart->disabled(event.isOpen == 0);
    // The handler holds its own copy of the event, so it doesn't depend on the notification's list
    // living on.
    part->btnPart->onClick = [event] { enterEvent(event); };
}

}  // namespace

Ref<BasePanel> EventHallView::makePanel()
{
    Ref<BasePanel> hall =
        hall_ == 1 ? Ref<BasePanel>(make<Events0BaseBasePanel>()) : Ref<BasePanel>(make<Events1BaseBasePanel>());
    hall->panelEffectType = PanelEffect::zoom;
    hall->isClosePanelByClickMask = true;
    return hall;
}

// An open hall never counts as left, so a later answer can still refill it.
bool EventHallView::isLeft() const { return !isOpen() && FunctionList::functionID != function_; }

void EventHallView::request()
{
    if (isLeft()) return close();
    hear(NotificationConst::NOTIFY_OPEN_ANGEL_INVEST_PANEL, {this, &EventHallView::showEvents});
    // showEvents() compares this with its own hall, so it is set before the question goes out.
    Controller::raidweek().activityID = hall_;
    Controller::battle().battleType = battleType_;
    RaidweekCGMessage::CG_RAIDWEEK_ENTER(FunctionList::functionID, hall_);
}

void EventHallView::showEvents(const Notification& note)
{
    if (isLeft()) return close();
    // Both halls listen to the same notification, so the one that was not asked for last ignores
    // the answer.
    if (Controller::raidweek().activityID != hall_) return;
    const auto& events = note.args[0].as<std::vector<RaidweekInfoData>>();
    // The layout sets the number of parts: the loop ends at the first name that it lacks. With 4
    // parts and 3 events, the last part is hidden.
    for (size_t i = 0; const auto place = basePanel()->named("base_main.base_part" + std::to_string(i)); ++i) {
        place->visible(i < events.size());
        if (i < events.size()) showEvent(place, events[i]);
    }
    open();
}
