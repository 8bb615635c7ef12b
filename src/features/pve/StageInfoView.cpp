/*
 * Shows a stage before it is fought and leads on to the party, to the sweeps or back to where the
 * stage was chosen. The controller stores the stage's detail first and then hands it to the view,
 * which opens the panel and fills it. The buttons and the refresh send the controller's stageId,
 * so they concern the stage whose detail came last. After a sweep, a notification brings the
 * clears that are left, and the rest of the panel stays as it was.
 */
#include "features/pve/StageInfoView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/sys/Global.h"
#include "features/events/RaidweekController.h"
#include "features/login/LoginController.h"
#include "features/player/HumanController.h"
#include "features/pve/EliteClears.h"
#include "features/pve/PveController.h"
#include "features/pve/PveMessage.h"
#include "features/pve/StageMapView.h"
#include "features/town/FunctionList.h"
#include "layouts/stage_info.h"
#include "widgets/cells.h"
#include "widgets/maps.h"

DEFINE_SCREEN(stageinfo, StageInfoView)

namespace {

constexpr double CHALLENGE_X_ALONE = 230, CHALLENGE_X_BESIDE_SWEEP = 350;
constexpr double COST_X_ALONE = 236, COST_X_BESIDE_CLEARS = 110;
constexpr double ROW_PITCH = 92, DROP_GAP = 12;
constexpr size_t ROW_PLACES = 6;

class CharStageInfoCell : public BcCharStageinfoBaseCell {
    void configUI() override
    {
        BossMark->enabled(false);
        head_ = make<SecretaryHeadProxy>(faceGroup);
        head_->isShowTips(true);
    }

    void fill(const Value& row) override
    {
        // bossInx holds the boss's `locate`, not its index in the list, so the order of the rows
        // does not matter.
        const bool isBoss = row.as<PveCharterInfoData>().locate == Controller::pve().bossInx;
        BossMark->visible(isBoss);
        head_->setData(row, isBoss);
    }

    Ref<SecretaryHeadProxy> head_;
};

class StageInfoItemCell : public ItemBaseCellTip {
    void fill(const Value& row) override { _itemProxy->setData(row, false); }
};

// A row that is not full stands in the middle; a longer one scrolls, and is cut within a place to show that.
template <class Record> void showCentred(List& row, const std::vector<Record>& records, double gap)
{
    // With a gap of 12, three drops take 3 * 92 - 12 = 264. Eight enemies without a gap get 5.5 *
    // 92 = 506, so the sixth is cut in half. An empty list counts as one place, which keeps the
    // width positive.
    const double places = records.size() > ROW_PLACES ? ROW_PLACES - 0.5 : double(std::max<size_t>(records.size(), 1));
    row.width(places * ROW_PITCH - gap);
    row.x((Global::FULL_WIDTH - row.width()) / 2);
    row.dataProvider(records);
}

// A campaign stage needs three stars; an event stage also needs the player's level to reach
// sweepNeedLevel. If that were 30, a player of level 29 would get no sweep button in an event
// hall, however many stars the stage has.
bool canSweep(int32_t star)
{
    const bool isEvent = Controller::pve().stageInfotype == PveController::STAGE_INFO_TYPE_2;
    return star >= PveConst::ALL_STARS && !(isEvent && Controller::human().level() < Controller::login().sweepNeedLevel());
}

}  // namespace

class StageInfoPanel : public StageInfoBasePanel {
public:
    void setData(const StageDetailData& stage)
    {
        showMap(*map, stage.bg);
        stageNameText->text(stage.name);
        stageDepict->text(stage.desc);
        cost_stageCostInfo->text(getLang("lang_8", {stage.vitCost}));
        // Elite stages have limited clears, so the price moves left to stand beside their count.
        cost->x(stage.difficulty == PveConst::ELITE ? COST_X_BESIDE_CLEARS : COST_X_ALONE);
        clears->updateRemain(stage.remainCnt);
        trophy1->visible(stage.star >= 1);
        trophy2->visible(stage.star >= 2);
        trophy3->visible(stage.star >= 3);
        showCentred(*stageMonsterList, stage.charterInfos, 0);
        showCentred(*stageItemList, stage.itemInfos, DROP_GAP);
        btnStageSweep->visible(canSweep(stage.star));
        // This reads the visibility that was just set, so it must follow the line above. Without a
        // sweep button the challenge button moves from 350 to 230.
        btnStageChallenge->x(btnStageSweep->visible() ? CHALLENGE_X_BESIDE_SWEEP : CHALLENGE_X_ALONE);
    }

    Ref<EliteClears> clears;

private:
    void configUI() override
    {
        panelEffectType = PanelEffect::slide;
        clears = make<EliteClears>(timesNum, "lang_9", btnBuy);
        stageMonsterList->setCellRender<CharStageInfoCell>();
        stageItemList->setCellRender<StageInfoItemCell>();
        // stageId is read at the click, not here, because the same panel is filled again for other
        // stages.
        btnStageChallenge->onClick = [] { PveCGMessage::CG_STAGE_SECR(FunctionList::functionID, Controller::pve().stageId); };
        btnStageSweep->onClick = [] { PveCGMessage::CG_STAGE_SWEEP_VIEW(FunctionList::functionID, Controller::pve().stageId); };
        btnClose->onClick = {this, &StageInfoPanel::goBack};
    }

    void goBack()
    {
        // stageInfotype comes from the tap that led here. A campaign stage goes back to its
        // chapter in its difficulty, an event stage of hall 1 or 2 to the choice of difficulties.
        // Whatever matches neither just closes the panel.
        const PveController& pve = Controller::pve();
        if (pve.stageInfotype == PveController::STAGE_INFO_TYPE_1)
            return View::stagemap().openPanel({pve.chapterId(), pve.difficulty});
        const int32_t hall = Controller::raidweek().activityID;
        if (pve.stageInfotype == PveController::STAGE_INFO_TYPE_2 && (hall == 1 || hall == 2))
            return View::Any::eventsDifficultView().show();
        close();
    }
};

void StageInfoView::setData(const StageDetailData& stage)
{
    if (openAnyway()) panel().setData(stage);
}

void StageInfoView::refresh() { PveCGMessage::CG_STAGE_ENTER(FunctionList::functionID, Controller::pve().stageId); }

void StageInfoView::opened()
{
    hear(NotificationConst::UPDATE_REF_MESSAGE, {panel().clears.get(), &EliteClears::counterChanged});
    // The first argument is the remainCnt that gc_stage_sweep sends with the notification.
    hear(NotificationConst::UPDATE_STAGE_MAP_REMAIN,
         [this](const Notification& note) { panel().clears->updateRemain(note.args[0].integer()); });
}
