/*
 * Asks the server for the difficulties of one event and opens when they arrive, with the tries
 * left, the stamina and a list of cells. A tap on a cell starts its stage if the player's level
 * allows it. The close button leads back to the hall, which it finds through the controller's
 * activityID. The event's id has to be set before the screen is shown.
 */
#include "features/events/EventsDifficultView.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/utils/FilterUtils.h"
#include "core/utils/StringUtils.h"
#include "features/events/RaidweekController.h"
#include "features/events/RaidweekMessage.h"
#include "features/player/HumanController.h"
#include "features/pve/PveController.h"
#include "features/town/FunctionList.h"
#include "layouts/events_difficult.h"
#include "model/BuildConst.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(eventsDifficultView, EventsDifficultView)

namespace {

class BcDifficultCell : public BcDifficultBaseCell {
    const RaidweekStageInfoData& difficulty() const { return data().as<RaidweekStageInfoData>(); }
    // The level is read at each call, so a tap follows the player's present level even if the
    // picture was greyed before a level-up.
    bool isLocked() const { return Controller::human().level() < difficulty().unlockLevel; }

    void configUI() override { onTap({this, &BcDifficultCell::start}); }

    void fill(const Value&) override
    {
        const engine::ColorMatrix grey = FilterUtils::getFilterImgGray();
        showPicture(difficultImage, URLConst::getBtnDifficultRes(difficulty().icon));
        // A null filter takes away the grey that a reused cell may still have from another
        // difficulty.
        difficultImage->filter(isLocked() ? &grey : nullptr);
    }

    void start()
    {
        // A locked stage only tells the level that it needs; nothing is sent.
        if (isLocked()) return Alert::showText(getLang("lang_49", {difficulty().unlockLevel}));
        Controller::pve().tapped(difficulty().sid, PveController::STAGE_INFO_TYPE_2);
        RaidweekCGMessage::CG_RAIDWEEK_START(FunctionList::functionID, difficulty().sid);
    }
};

}  // namespace

class EventsDifficultPanel : public EventsDifficultBasePanel {
    void configUI() override
    {
        panelEffectType = PanelEffect::zoom;
        difficultMain_difficultList->setCellRender<BcDifficultCell>();
        btnClose->onClick = {this, &EventsDifficultPanel::backToHall};
    }

    // The hall takes its place.
    void backToHall()
    {
        const int32_t hall = Controller::raidweek().activityID;
        // Without a known hall, as after the controller's destory(), there is nothing to go back
        // to and the screen just closes.
        if (hall != 1 && hall != 2) return close();
        FunctionList::showFunction(hall == 1 ? BuildConst::BUILD_ANGEL_INVEST : BuildConst::BUILD_EVENTS_2);
    }
};

void EventsDifficultView::request()
{
    // Listens before it asks, so the answer finds its handler.
    hear(NotificationConst::NOTIFY_OPEN_ANGEL_INVEST_DIFFICULTY_PANEL, {this, &EventsDifficultView::showDifficulties});
    RaidweekCGMessage::CG_RAIDWEEK_DIFFCULTY(FunctionList::functionID, id);
}

void EventsDifficultView::showDifficulties(const Notification& note)
{
    const auto& event = note.args[0].as<EventDifficulties>();
    panel().difficultMain_difficultNum->text(getLang("lang_48") + ":" + StringUtils::outOf(event.remainCnt, event.totalCnt));
    panel().difficultMain_usedNum->text(toText(event.phyConsume));
    panel().difficultMain_difficultList->dataProvider(event.items);
    // Opening comes last, so the panel is never first seen with the numbers of an earlier event.
    open();
}
