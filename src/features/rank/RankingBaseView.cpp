/*
 * Shows one leaderboard, with a tab for each type and arrows to the other boards of that type.
 * Taps on tabs and arrows change nothing here: they go to RankController, and the panel is redrawn
 * when the board comes back through updateRList. updateGList has to come first, for the tabs are
 * marked from the types it stored. The list's rows and the player's own row are filled by the same
 * showRankRow.
 */
#include "features/rank/RankingBaseView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/ui/UIConst.h"
#include "core/utils/StringUtils.h"
#include "features/arena/TipsArenaCharView.h"
#include "features/player/HumanController.h"
#include "features/rank/RankController.h"
#include "features/tips/TipsNormalCharView.h"
#include "layouts/ranking_base.h"
#include "widgets/heads.h"
#include "widgets/parts.h"
#include "widgets/pictures.h"
#include "widgets/tabs.h"

DEFINE_SCREEN(rankingBaseView, RankingBaseView)

namespace {

constexpr int32_t RANK_MEDALS = 3;
constexpr double TAB_PITCH = 154;  // a bc_rankingBtn and the gap of its list

bool showsDefences(int32_t subId) { return subId == RankConst::ID_101 || subId == RankConst::ID_102; }

struct RankRow {
    CompanyInfoData company;
    int32_t subId = 0;
    std::string desc;
};
Value identityOf(const RankRow& row) { return row.company.id; }

RankRow rowOn(const RankBoard& board, const CompanyInfoData& company)
{
    // A desc of "Stars: {0}" with a descParam of 45 becomes "Stars: 45"; on the two defence boards
    // the text stays empty.
    return {company, board.subId, showsDefences(board.subId) ? "" : StringUtils::format(board.desc, {company.descParam})};
}

void showRankRow(const Ref<Group>& group, const RankRow& row)
{
    const auto parts = make<RankingRowBaseProxy>(group);
    make<SecretaryHeadProxy>(parts->faceGroup)->setData(row.company);
    parts->companyName->text(row.company.name);
    parts->lv->text(URLConst::getLevStr(row.company.level));
    const int32_t place = row.company.rank;
    parts->rankNum->text(place == -1 ? getLang("lang_81") : std::to_string(place));
    // Place 3 gives "rank_medal_3". Places 4 and -1 give an empty name, which is passed on as well
    // because a reused row may still hold an earlier medal.
    showPicture(parts->medal, place >= 1 && place <= RANK_MEDALS ? "rank_medal_" + std::to_string(place) : "");
    parts->sortTips->text(row.desc);
}

class BcRankingCell : public BcRankingBaseCell {
    void configUI() override
    {
        onTap([this] { openTip(data().as<RankRow>()); });
    }
    void fill(const Value& row) override { showRankRow(entry, row.as<RankRow>()); }

    static void openTip(const RankRow& row)
    {
        if (showsDefences(row.subId)) {
            View::arenaCompanyTips().setData(row.company);
            View::arenaCompanyTips().show();
        } else if (row.subId == RankConst::ID_201 || row.subId == RankConst::ID_202) {
            View::tipsNormalCharView().setData(row.company);
            View::tipsNormalCharView().show();
        }
    }
};

struct RankTab {
    RankTypeInfoData type;
    bool isChosen = false;
};
Value identityOf(const RankTab& tab) { return tab.type.id; }

class BcRankingBtnCell : public BcRankingBtnBaseCell {
    void configUI() override
    {
        // The type is read at the tap, not when the cell is made, since fill can give the same
        // cell another tab.
        btnRanking->onClick = [this] { Controller::rank().chooseType(data().as<RankTab>().type); };
    }
    void fill(const Value& row) override
    {
        const auto& [type, isChosen] = row.as<RankTab>();
        btnRanking->label(type.name);
        markTab(*btnRanking, isChosen);
    }
};

}  // namespace

class RankingBasePanel : public RankingBaseBasePanel {
public:
    void setTypes(const std::vector<RankTypeInfoData>& types)
    {
        tabs_.clear();
        for (const RankTypeInfoData& type : types) tabs_.push_back({type});
        rankingGList_bList->dataProvider(tabs_);
        // Forgets the shown board, so that the next one with a nonzero id counts as another and
        // both lists are scrolled for it. Otherwise a board that arrives again leaves the scroll
        // positions alone.
        shownId_ = 0;
    }

    void setData(const RankBoard& board, const std::vector<RankTypeInfoData>& subTypes)
    {
        showOwnRow(board);
        std::vector<RankRow> rows;
        for (const CompanyInfoData& company : board.ranks) rows.push_back(rowOn(board, company));
        rankingGList_rlist->dataProvider(rows);
        const bool isOther = std::exchange(shownId_, board.subId) != board.subId;
        if (isOther) rankingGList_rlist->updateListPositionByPosition(0);

        if (subTypes.empty()) return;
        // A non-empty subTypes must contain the board, for the result is dereferenced at once.
        // RankController keeps to this: getSubTypesBySubId returns a list that holds the id, or an
        // empty one.
        const auto shown = std::ranges::find(subTypes, board.subId, &RankTypeInfoData::id);
        rankingGList_rankingName->text(shown->name);
        btnPrevious->visible(shown != subTypes.begin());
        btnNext->visible(shown + 1 != subTypes.end());
        for (RankTab& tab : tabs_) tab.isChosen = std::ranges::count(tab.type.subTypes, board.subId, &RankTypeInfoData::id) > 0;
        rankingGList_bList->dataProvider(tabs_);
        if (!isOther) return;
        const double chosen = double(std::ranges::find(tabs_, true, &RankTab::isChosen) - tabs_.begin());
        // Brings the middle of the chosen tab to the middle of the list. For tab index 4 in a list
        // 600 wide: 4.5 * 154 - 300 = 393.
        rankingGList_bList->updateListPositionByPosition((chosen + 0.5) * TAB_PITCH - rankingGList_bList->width() / 2);
    }

private:
    void configUI() override
    {
        panelEffectType = PanelEffect::slide;
        rankingGList_rlist->setCellRender<BcRankingCell>();
        rankingGList_bList->setCellRender<BcRankingBtnCell>();
        btnPrevious->onClick = [] { Controller::rank().turnPage(-1); };
        btnNext->onClick = [] { Controller::rank().turnPage(1); };
        btnPrevious->visible(false);
        btnNext->visible(false);
        // Hidden from the start, as showOwnRow reads the visibility to know whether the list has
        // already made room.
        rankingGList_bcRankingSelf->visible(false);
    }

    void showOwnRow(const RankBoard& board)
    {
        // The list's height follows the window, so it gives and takes the room instead of remembering its own.
        const bool isShown = board.isDisplaySelf == 1;
        // With a row 80 high, showing it gives 80, showing it again 0 and hiding it -80. This
        // needs the old visibility, so it comes before the change below.
        const double room = (int(isShown) - int(rankingGList_bcRankingSelf->visible())) * rankingGList_bcRankingSelf->height();
        rankingGList_rlist->y(rankingGList_rlist->y() + room);
        rankingGList_rlist->height(rankingGList_rlist->height() - room);
        rankingGList_bcRankingSelf->visible(isShown);
        if (!isShown) return;

        // The board brings only numbers for the player, so the rest of the row comes from the
        // player's own company.
        CompanyInfoData own = Controller::human().company();
        own.rank = board.curRank;
        own.descParam = board.descParam;
        showRankRow(rankingGList_bcRankingSelf, rowOn(board, own));
        // A score of -3 shows a red 3 with the down picture; 0 and above show green with the up
        // picture. Without a place the drift's pictures are hidden and its number is emptied.
        const bool isRanked = board.curRank != -1, hasFallen = board.score < 0;
        setVisible(isRanked, rankingGList_bcRankingSelf_yesterday1, rankingGList_bcRankingSelf_driftBg,
                   rankingGList_bcRankingSelf_driftArrow);
        showPicture(rankingGList_bcRankingSelf_driftArrow, hasFallen ? URLConst::ranking_down : URLConst::ranking_up);
        rankingGList_bcRankingSelf_driftRank->color(hasFallen ? UIConst::COLOR_RED : UIConst::COLOR_GREEN);
        // Widened first, because the absolute value of the lowest int32_t does not fit into an
        // int32_t.
        rankingGList_bcRankingSelf_driftRank->text(isRanked ? std::to_string(std::abs(int64_t(board.score))) : "");
    }

    std::vector<RankTab> tabs_;
    int32_t shownId_ = 0;  // the board's
};

void RankingBaseView::refresh() { Controller::rank().askAgain(); }

void RankingBaseView::updateGList(const std::vector<RankTypeInfoData>& types) { panel().setTypes(types); }

void RankingBaseView::updateRList(const RankBoard& board, const std::vector<RankTypeInfoData>& subTypes)
{
    panel().setData(board, subTypes);
}
