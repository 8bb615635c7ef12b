/*
 * Fills the dialog that follows a replayed arena fight. The view keeps the parsed report, so that
 * the same fight can be played again or its damage compared. setData stores the report first and
 * then fills both sides from the stored one. The result is optional: without it neither side has a
 * mark and the button for the comparison is hidden.
 */
#include "features/arena/ArenaReplayMenuView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "features/battle/BattleControler.h"
#include "features/battle/DataCompareView.h"
#include "layouts/arena_replayMenu.h"
#include "widgets/Team.h"

DEFINE_SCREEN(arenaReplayMenu, ArenaReplayMenuView)

class ReprotResultTeamProxy : public ArenaSideBaseProxy {
public:
    using ArenaSideBaseProxy::ArenaSideBaseProxy;

    void init() override
    {
        ArenaSideBaseProxy::init();
        team_ = make<Team>(*targetGroup, "base_char");
    }

    void setData(bool hasResult, bool hasWon, const CompanyInfoData& company,
                 const std::vector<std::vector<FighterData>>& parties)
    {
        make<SecretaryHeadProxy>(defChar_faceGroup)->setData(company);
        defChar_atkName->text(company.name);
        defChar_companyLevel->text(getLang("tipsLevel", {company.level}));
        mark->visible(hasResult);
        mark->bg(hasWon ? URLConst::pvp_win : URLConst::pvp_lose);
        // Has to run before the return below, or a side without parties would keep the team of the
        // last replay.
        team_->clear();
        if (parties.empty()) return;
        // Only the first party is shown, however many the side has.
        for (const PveCharterInfoData& unit : parties.front()) team_->show(unit.locate, Value::of(unit));
    }

private:
    Ref<Team> team_;
};

class ArenaReplayMenuPanel : public ArenaReplayMenuBasePanel {
public:
    Ref<ReprotResultTeamProxy> attacker, defender;

private:
    void configUI() override
    {
        panelEffectType = PanelEffect::zoom;
        isOfBattle = true;
        attacker = make<ReprotResultTeamProxy>(baseMain_atkTeam);
        defender = make<ReprotResultTeamProxy>(baseMain_defTeam);
        baseMain_btnExit->onClick = btnClose->onClick = [] {
            notify(NotificationConst::BATTLE_EXIT);
            View::Any::arenaView().show();
        };
    }
};

Ref<BasePanel> ArenaReplayMenuView::makePanel()
{
    auto menu = make<ArenaReplayMenuPanel>();
    menu->baseMain_btnRepeat->onClick = [this] { Controller::battle().playBattleReport(reportDataParse.reportObj); };
    menu->baseMain_btnDatacompare->onClick = [this] { compare(); };
    return menu;
}

void ArenaReplayMenuView::setData(BattleReportDataParse reader)
{
    reportDataParse = std::move(reader);
    const BattleReportDataParse& record = reportDataParse;
    // The result is read as the attacker's: on WIN company1 gets the winning mark and company2 the
    // losing one. Without a result !isWin is true for the defender, but its mark is hidden.
    const bool hasResult = record.resultInfo.has_value(), isWin = hasResult && record.resultInfo->result == BattleConst::WIN;
    panel().attacker->setData(hasResult, isWin, record.company1, record.team1);
    panel().defender->setData(hasResult, !isWin, record.company2, record.team2);
    panel().baseMain_btnDatacompare->visible(hasResult);
}

void ArenaReplayMenuView::compare() const
{
    // value() throws when there is no result; setData hides the button that leads here in that
    // case.
    const RecordResultInfo& result = reportDataParse.resultInfo.value();
    View::dataCompare().setCompareData(result.dataComparePets1, result.dataComparePets2);
    View::dataCompare().show();
}
