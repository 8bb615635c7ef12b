/*
 * Runs the arena screen: it requests the state, paints the answer through its panel and decides
 * whether a challenge may go on. updateData() turns the used tries into those left and starts a
 * countdown, which sets its own timer again until the wait is over. A purchase changes these same
 * two values without a new request. The end of the wait is kept as a time on the server's clock,
 * and what is left of it is worked out when needed.
 */
#include "features/arena/ArenaBaseView.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/net/Stamp.h"
#include "core/res/lang.h"
#include "features/arena/ArenaBasePanel.h"
#include "features/arena/ArenaController.h"
#include "features/arena/ArenaMessage.h"
#include "features/arena/ArenaReplayView.h"
#include "features/fight/BattleConst.h"
#include "features/party/StagePartyView.h"
#include "model/CommonConst.h"

DEFINE_SCREEN(arenaView, ArenaBaseView)

void ArenaBaseView::show()
{
    if (isOpen())
        request();
    else
        PanelView::show();
}

void ArenaBaseView::clear()
{
    curChanageCompanyData.reset();
    isShowReplayBattle = false;
}

// Sent through ask(), so that the controller counts the answer as on its way.
void ArenaBaseView::request() { Controller::arena().ask(ArenaCGMessage::CG_ARENA_ENTER); }

void ArenaBaseView::updateData(int32_t curRank, int32_t vsCurCnt, Long vsCd, const std::vector<CompanyInfoData>& companys)
{
    if (!openAnyway()) return;
    panel().setData(curRank, companys);
    useTries(vsCurCnt);
    cdEnd_ = vsCd;
    countDown();
}

void ArenaBaseView::opened()
{
    using namespace NotificationConst;
    hear(NOTIFY_PVP_DEPLOY_COMPLETE, [this] { panel().updateDeploy(); });
    hear(ARENA_CHANGE, [this](Notification& note) { challenge(note.args[0].as<CompanyInfoData>()); });
    hear(NOTIFY_NEW_EVENT_SERVER, [this] {
        if (panel().updateRedDot()) byItself([this] { request(); });  // who has attacked may have taken the player's place
    });
    hear(UPDATE_REF_MESSAGE, [this](Notification& note) { bought(note.args[0].integer()); });
}

void ArenaBaseView::settled()
{
    // The flag is cleared as it is read, so the records open once for each time it is set.
    if (std::exchange(isShowReplayBattle, false)) View::arenaReplay().show();
}

void ArenaBaseView::closing()
{
    // A tick paints into the panel, so none may come after the closing.
    countdown_.stop();
    View::arenaReplay().close();  // it may still wait for its list
}

// The wait is checked first, so with a wait and no tries left just the first alert appears. The
// opponent is remembered only once both checks have passed.
void ArenaBaseView::challenge(const CompanyInfoData& opponent)
{
    if (cdSec() > 0) return Alert::showText(getLang("arenaCD"));
    if (curCnt_ <= 0) return Alert::showText(getLang("noAreanCnt"));
    curChanageCompanyData = opponent;
    View::stageparty().show();
    View::stageparty().setData(BattleConst::TYPE_ARENA, opponent.id, opponent.rank);
}

void ArenaBaseView::bought(int32_t key)
{
    // Bought tries count as none used, which sets the number left back to the total.
    if (key == CommonConst::ARENA_BUY_RESULT) useTries(0);
    if (key != CommonConst::ARENA_CD) return;
    // An empty end counts as passed, so countDown() hides the time and stops the timer.
    cdEnd_ = {};
    countDown();
}

void ArenaBaseView::useTries(int32_t used)
{
    const int32_t total = Controller::arena().vsTotalCnt;
    // With a total of 5 and 2 used, 3 are left. The subtraction runs in 64 bits, where two 32-bit
    // numbers can't overflow.
    curCnt_ = int32_t(int64_t(total) - used);
    panel().updateMainChanceTxt(curCnt_, total);
}

double ArenaBaseView::cdSec() const { return Stamp::secondsUntil(cdEnd_.toNumber()); }

// Each tick measures the time left anew instead of subtracting a step, so late ticks don't add up
// to an error.
void ArenaBaseView::countDown()
{
    const double left = cdSec();
    panel().updateCD(left);
    if (left > 0)
        countdown_.once(1000, {this, &ArenaBaseView::countDown});
    else
        countdown_.stop();
}
