/*
 * Lists the player's arena fights and starts the replay of one. Opening asks the server for the
 * records, and updateReportList opens the panel once they have come. The button of a row sends its
 * record as a notification, which watch answers: it tells the battle controller which camp to
 * expect, closes the list and the arena, and asks for the report after a short delay.
 */
#include "features/arena/ArenaReplayView.h"

#include "core/alert/Alert.h"
#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/net/Stamp.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/arena/ArenaBaseView.h"
#include "features/arena/ArenaMessage.h"
#include "features/battle/BattleControler.h"
#include "features/player/HumanController.h"
#include "layouts/arena_replay.h"
#include "widgets/heads.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(arenaReplay, ArenaReplayView)

namespace {

constexpr double REPLAY_KEPT_SECONDS = 25 * 3600;  // through the whole 24th hour
constexpr double REPLAY_DELAY_MS = 500;            // for the list and the arena to close

bool hasAttacked(const ArenaRecordInfoData& record) { return Long::compare(Controller::human().id(), record.names().attacker); }

class BcReplay : public BcReplayBaseCell {
    void configUI() override
    {
        btnReplay->onClick = [this] {
            if (data().is<ArenaRecordInfoData>()) return notify(NotificationConst::NOTIFY_ARENA_LOOK_REPLAY, data());
            Log::error(getLang("arena_emptyRecord"));
            Alert::showText(getLang("arena_emptyRecord"));
        };
    }

    void fill(const Value& row) override
    {
        const auto& record = row.as<ArenaRecordInfoData>();
        make<SecretaryHeadProxy>(faceGroup)->setData(record);
        nameText->text(record.names().company);

        // The time of the fight lies in the past, so the seconds until it are negative and the
        // sign is turned to get an age.
        const double age = -Stamp::secondsUntil(record.vsTime.toNumber());
        replayTime->text(StringUtils::getBeforeTimeByTimeBucket(age));
        btnReplay->visible(age < REPLAY_KEPT_SECONDS);

        // The score is told from the attacker's side, so a defence turns its sign: -3 is then a
        // gain of 3, and 3 a loss. It is widened before the minus, as the lowest int32_t has no
        // positive counterpart.
        const int64_t gain = hasAttacked(record) ? record.score : -int64_t(record.score);
        showPicture(replayMark, gain > 0 ? URLConst::pvp_win : URLConst::pvp_lose);
        replayArrow->visible(gain > 0);
        replayRank->visible(gain > 0);
        replayRank->text(std::to_string(gain));
    }
};

}  // namespace

class ArenaReplayPanel : public DialogPanel<ArenaReplayBasePanel> {
    void configUI() override { replayMain_replayList->setCellRender<BcReplay>(); }
};

void ArenaReplayView::show()
{
    if (!isWaiting()) PanelView::show();
}

void ArenaReplayView::request()
{
    hear(NotificationConst::NOTIFY_ARENA_LOOK_REPLAY,
         [this](Notification& note) { watch(note.args[0].as<ArenaRecordInfoData>()); });
    ArenaCGMessage::CG_ARENA_REPORT_LIST(Controller::human().id());
}

void ArenaReplayView::updateReportList(const std::vector<ArenaRecordInfoData>& records)
{
    panel().replayMain_replayList->dataProvider(records);
    panel().replayMain_empty->visible(records.empty());
    open();
}

void ArenaReplayView::watch(const ArenaRecordInfoData& record)
{
    // Copied out, because the timer fires after this call has returned and must not hold on to the
    // reference.
    const Long rid = record.rid;
    Controller::battle().expectReport(hasAttacked(record) ? BattleConst::CAMP_PART1 : BattleConst::CAMP_PART2);
    close();
    View::arenaView().close();
    // The timer belongs to the view, so clear() can still stop a request that has not gone out.
    asking_.once(REPLAY_DELAY_MS, [rid] { byItself([rid] { ArenaCGMessage::CG_ARENA_REPORT(rid); }); });
    View::arenaView().isShowReplayBattle = true;
}
