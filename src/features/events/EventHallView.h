#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/fight/BattleConst.h"
#include "model/BuildConst.h"

// A hall with its events. It opens when they have come, unless the player has used another of the town's functions since.
class EventHallView : public PanelView {
protected:
    EventHallView(int32_t hall, int32_t function, int32_t battle) : hall_(hall), function_(function), battleType_(battle) {}

private:
    Ref<BasePanel> makePanel() override;
    void request() override;
    void showEvents(const Notification& note);
    bool isLeft() const;  // before it could open

    const int32_t hall_, function_, battleType_;
};

class Events0BaseView : public EventHallView {
public:
    Events0BaseView() : EventHallView(1, BuildConst::BUILD_ANGEL_INVEST, BattleConst::TYPE_ANGEL_INVEST) {}
};

class Events1BaseView : public EventHallView {
public:
    Events1BaseView() : EventHallView(2, BuildConst::BUILD_EVENTS_2, BattleConst::TYPE_EVENTS_2) {}
};
