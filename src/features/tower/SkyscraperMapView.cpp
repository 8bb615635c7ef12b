/*
 * Opens the tower map when its chapter data comes and keeps it up to date. request() asks for the
 * chapter, onShowPanel() hands it to the panel, and later notifications redraw from the panel's
 * copy with the progress in Controller::pve(). The list has a single row, a BcSkyscraperMapCell
 * that draws the whole tower.
 */
#include "features/tower/SkyscraperMapView.h"

#include "core/alert/Alert.h"
#include "core/alert/question.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/sys/Global.h"
#include "features/pve/PveController.h"
#include "features/pve/StageMapView.h"
#include "features/shop/ShopBaseView.h"
#include "features/tower/BcSkyscraperMapCell.h"
#include "features/tower/TowerEnemyData.h"
#include "features/tower/TowerMessage.h"
#include "model/ShopConst.h"
#include "model/orders.h"

DEFINE_SCREEN(skyscraperMapView, SkyscraperMapView)

class SkyscraperMapPanel : public SkyscraperMapBasePanel {
public:
    void setData(const ChapterData& tower)
    {
        tower_ = tower;
        // The cell matches stages to floors by position alone, so they are put in order before
        // they go to the list.
        Order::byId(tower_.stageInfos);
        skyscraperTimes->text(getLang("skyscraperTimes", {tower.remainCnt}));
        upDateProvider();
    }

    void upDateProvider()
    {
        const int32_t current = Controller::pve().stageCur;
        skyscraperlist->dataProvider(Value::list({Value::of(tower_.stageInfos)}));
        // Scrolls only when the current floor has changed; an update for the same floor, such as a
        // claimed chest, asks for no scrolling.
        if (std::exchange(shownFloor_, current) != current) scrollTo(current);
    }

    void scrollTo(int32_t stage)
    {
        constexpr double FLOORS_IN_VIEW = 6, RISE_PER_FLOOR = 70;
        const double floor = double(stage) - TowerConst::FLOOR_ID_BASE;
        // Up to floor 6 there is no rise. Floor 10 has 700, which in a window 640 high gives the
        // position 2048 - 640 - 700 = 708.
        const double rise = floor > FLOORS_IN_VIEW ? floor * RISE_PER_FLOOR : 0;
        skyscraperlist->updateListPositionByPosition(BcSkyscraperMapCell::CELL_MAX_HEIGTH - Global::WIN_HEIGHT - rise);
    }

    void removeNotification()
    {
        // Forgets the floor, so the next opening scrolls to it again.
        shownFloor_ = 0;
        // The cast rests on configUI() having set this cell class for the list.
        if (BaseCell* cell = skyscraperlist->getRenderByIndex(0)) static_cast<BcSkyscraperMapCell*>(cell)->stopArrowEffect();
    }

private:
    void configUI() override
    {
        panelEffectType = PanelEffect::slide;
        skyscraperlist->setCellRender<BcSkyscraperMapCell>();
        btnInfo->onClick = [this] { Alert::messageBox(getLang("skyScraperTitle"), tower_.desc); };
        btnChange->onClick = [] { View::shopBaseView().enter(ShopConst::SHOP_ID_4); };
        btnReplay->onClick = {this, &SkyscraperMapPanel::askToReset};
    }

    void askToReset()
    {
        // With no resets left the player gets a message instead of the question.
        if (tower_.remainCnt <= 0) return Alert::showText(getLang("lang_91"));
        Alert::ask(getLang("lang_90"), TowerCGMessage::CG_TOWER_REFRESH);
    }

    ChapterData tower_;
    int32_t shownFloor_ = 0;  // to which it has scrolled; none while it is closed
};

void SkyscraperMapView::request()
{
    if (!View::stagemap().isOpen()) Controller::pve().goChapter(PveConst::TOWER_CHAPTER, PveConst::TOWER);
}

void SkyscraperMapView::onShowPanel(const ChapterData& tower)
{
    if (openAnyway()) panel().setData(tower);
}

void SkyscraperMapView::opened()
{
    hear(NotificationConst::NOTIFY_UPDATE_STAGE_MAP, [this] { panel().upDateProvider(); });
}

void SkyscraperMapView::closing() { panel().removeNotification(); }
