/*
 * Plays server answers into the guild screens, taps their controls and compares what is shown and
 * which requests go out. The fixture saves a level 20 player first, because the member list is
 * judged against that player's own id and level. Tests then feed a screen its answer, let it
 * settle and read its controls by path. sent() hands over the requests gathered since it was last
 * called, so each check covers only the steps after the previous one. Several tests send an answer
 * after the screen has closed, to prove that it stays closed.
 */
#include "FeatureTest.h"
#include "features/guild/GuildController.h"
#include "features/guild/GuildMessage.h"
#include "features/guild/GuildView.h"
#include "features/guild/GuildVisitView.h"
#include "features/guild/editors.h"
#include "features/guild/memberCards.h"
#include "features/player/HumanController.h"

namespace {

struct Guild : FeatureTest {
    const Long player{1}, other{2};
    // At level 21 this member is one above the player, the smallest lead that still allows a
    // visit.
    const MemberInfoData senior{.uuid = other, .icon = "lan", .border = "border_1", .level = 21, .name = "前辈"};

    Guild()
    {
        LoginHumanInfoData human;
        human.id = player;
        human.level = 20;
        Controller::human().saveHumanDataDic(human, "");
    }

    // The record takes the name before the role, the reverse of these parameters. lasttime and
    // active matter only where members are sorted, so they default to 0.
    MemberInfoData member(Long uuid, int32_t level, int32_t role, std::string name = "", uint64_t lasttime = 0,
                          int32_t active = 0)
    {
        return {uuid, "lan", "border_1", level, name, role, Long(lasttime), active};
    }
    // Several of these values come back in later checks: 2 and 30 as "2/30", 100 as the active
    // power, and "guild_9" in the settings request. The 2 is sent apart from the members and need
    // not match their number.
    void enter(const std::vector<MemberInfoData>& members)
    {
        serverSays(GC_GUILD_MEMBER_LIST, 7, "guild_9", "灯塔", 2, 30, "公告", 100, 5000, 12, 600, with(members, memberLayout));
        settle();
    }
    // The screen must be shown before its answer is sent, since an answer alone does not open it,
    // as the log test checks. The last sent() throws away whatever the opening asked for, so a
    // test afterwards sees only the requests of its own taps.
    template <class... Fields> void openWith(IView& screen, MessageType answer, const Fields&... fields)
    {
        screen.show();
        serverSays(answer, fields...);
        settle();
        sent();
    }
};

TEST_F(Guild, OfficersHaveTheMenuAndOnlySeniorsAreVisited)
{
    // The menu depends on the player's own role: 1 and 2 give it, 0 does not, and role 2 held by
    // the other member in the fourth row changes nothing. A visit needs another member of a higher
    // level: 21 against 20 is enough, 20 against 20 is not. In the third row the first entry is
    // the player, who cannot be visited whatever the level.
    struct {
        std::vector<MemberInfoData> members;
        bool menu, visit;
    } rows[] = {
        {{member(other, 21, 2), member(player, 20, 0)}, false, true},
        {{member(other, 20, 0), member(player, 20, 1)}, true, false},
        {{member(player, 21, 2)}, true, false},  // the list knows of a level that the client has not heard of yet
        {{member(other, 19, 2)}, false, false},
        {{}, false, false},
    };
    for (const auto& row : rows) {
        enter(row.members);
        EXPECT_EQ(shows("guild_main.group_guildInfo.btn_guildMenu"), row.menu) << &row - rows;
        EXPECT_EQ(shows("guild_main.guild_member_list[0].btn_visit"), row.visit) << &row - rows;
    }
    // The last row sent no members, yet the head count still reads 2, so it comes from the count
    // in the message and not from the length of the list.
    EXPECT_EQ(reads("guild_main.group_guildInfo.guild_peopleNum"), "成员：2/30");
    EXPECT_EQ(reads("guild_main.activePower"), "100");
    // The controller holds the guild's data apart from the screens, so logging out has to empty it
    // before another player logs in.
    logOut();
    EXPECT_EQ(Controller::guild().guildIcon(), "");
}

TEST_F(Guild, TheLobbyAsksOnEachEntryOfTheFoundingTabAndKeepsItsIcon)
{
    serverSays(GC_GUILD_DATA_LIST, with(std::vector<GuildInfoData>{}, guildLayout));
    settle();
    for (const char* offered : {"guild_1", "guild_2"}) {
        // The second tap falls on a tab that is already chosen and must not ask again: one request
        // is expected for the two taps.
        tap("guild.btn_change");
        tap("guild.btn_change");
        EXPECT_EQ(sent(), message(CG_GUILD_CREATE_VIEW));
        tap("guild.btn_apply");
        // The second pass offers only guild_2, but the founding request must still carry guild_1.
        // The icon taken on the first pass outlives a new offer. The empty name is sent as it
        // stands.
        serverSays(GC_GUILD_CREATE_VIEW, std::vector<std::string>{offered}, 500);
        settle();
        tap("guild.create_group.btn_ok");
        EXPECT_EQ(sent(), message(CG_GUILD_CREATE, "", "guild_1"));
        // This leaves the founding tab, so that the next pass counts as a new entry and asks
        // again.
        tap("guild.btn_replay");
    }
    // Text that is no number becomes 0 and is still sent, and a fraction is cut off, so "12.9"
    // asks for 12.
    for (auto [typed, id] : {std::pair{"", 0}, {"灯塔", 0}, {"10086", 10086}, {"12.9", 12}}) {
        View::guildView().panel().searchGroup_nameInput->text(typed);
        tap("guild.search_group.btn_search");
        EXPECT_EQ(sent(), message(CG_GUILD_FIND, id));
    }
}

TEST_F(Guild, TheLobbyStaysClosedWhateverComesLateOfItsRefresh)
{
    const auto lists = [this] { serverSays(GC_GUILD_DATA_LIST, with(std::vector<GuildInfoData>{}, guildLayout)); };
    const auto founding = [this] { serverSays(GC_GUILD_CREATE_VIEW, std::vector<std::string>{"guild_1"}, 500); };
    // The early pass closes the lobby before the second list arrives. The other closes it after
    // that list and then lets the founding answer come late as well. Neither answer may reopen it.
    for (const bool isEarly : {true, false}) {
        GuildCGMessage::CG_GUILD_ENTER();
        lists();
        settle();
        tap("guild.btn_change");
        founding();
        PanelView::refreshAll();
        if (isEarly) View::guildView().close();
        lists();
        if (!isEarly) View::guildView().close();
        if (!isEarly) founding();
        settle();
        EXPECT_FALSE(shows("guild")) << isEarly;
    }
    // Only a fresh request to enter lets a list open the lobby again, so the closing above must
    // not block it for good.
    GuildCGMessage::CG_GUILD_ENTER();
    lists();
    settle();
    EXPECT_TRUE(shows("guild")) << "who comes again is let in";
    tap("guild.btn_change");
    View::guildView().close();
    founding();
    settle();
    EXPECT_FALSE(shows("guild")) << "nor does the tab that was chosen last bring it back";
}

TEST_F(Guild, TheLogHasAHeaderWhereverTheDateChanges)
{
    // mktime() counts months from 0 and years from 1900, and reads the date as local time. With
    // tm_isdst at -1 it works out daylight saving itself, so noon stays noon in summer. Its
    // seconds are multiplied by 1000 because the log carries milliseconds.
    const auto noon = [](int year, int month, int day) {
        std::tm date{.tm_hour = 12, .tm_mday = day, .tm_mon = month - 1, .tm_year = year - 1900, .tm_isdst = -1};
        return LogInfoData{"事", Long(uint64_t(std::mktime(&date)) * 1000)};
    };
    // The first two share a date, the third differs from them only in the month and the fourth
    // from the third only in the year. A header that compared the day alone, or left out the year,
    // would miss one of these changes.
    const std::vector log{noon(2025, 3, 5), noon(2025, 3, 5), noon(2025, 4, 5), noon(2026, 4, 5)};
    openWith(View::Any::guildLogView(), GC_GUILD_LOG, with(log, guildLogLayout));
    std::string shown;
    // Seven rows are enough for four entries even if each of the three date headers takes a row of
    // its own. Hidden parts are skipped.
    for (int row = 0; row < 7; ++row) {
        const std::string cell = "guild_log.base_main.log_list[" + std::to_string(row) + "].";
        for (const char* part : {"guild_log_date.log_date", "log_time", "log_text"})
            if (shows(cell + part)) shown += reads(cell + part) + " ";
    }
    EXPECT_EQ(shown, "3月5日 12:00:00 事 12:00:00 事 4月5日 12:00:00 事 4月5日 12:00:00 事 ");

    tap("guild_log.btn_close");
    serverSays(GC_GUILD_LOG, with(log, guildLogLayout));
    settle();
    EXPECT_FALSE(shows("guild_log"));
}

TEST_F(Guild, MembersKeepTheirOrderUntilTheListCloses)
{
    // One member has the higher activity (90 against 10), the other the later time, so the two
    // orders put different members first.
    const std::vector members{member(Long(5), 9, 0, "勤", 1'000, 90), member(Long(6), 9, 7, "新", 1'750'000'000'000, 10)};
    const std::string first = "guild_guildmember.mail_main.guildMember_list[0].";
    // The second opening must start with the latest time again, although the first one ended
    // sorted by activity.
    for (int opening = 0; opening < 2; ++opening) {
        openWith(View::Any::guildGuildmemberView(), GC_GUILD_MEMBER_MANAGER, 2, 30, with(members, memberLayout));
        EXPECT_EQ(reads(first + "member_name"), "新");
        // Role 7 has no title, so the label must be empty.
        EXPECT_EQ(reads(first + "face_group.member_job"), "");
        tap("guild_guildmember.mail_main.btn_active7");
        // The same list arriving again must not undo the order that was just chosen.
        serverSays(GC_GUILD_MEMBER_MANAGER, 2, 30, with(members, memberLayout));
        settle();
        EXPECT_EQ(reads(first + "member_name"), "勤");
        tap("guild_guildmember.btn_close");
    }
}

TEST_F(Guild, TheCardsSendTheirFieldsInOrder)
{
    View::guildApplyInfoView().showFor(senior);
    settle();
    // Answering an application sends the member's id before the state and also cancels a notice.
    // The member operations below put the code before the id, so the two orders must not be mixed
    // up.
    for (auto [button, state] : {std::pair{"btn_toMaster", 0}, {"btn_no", 1}}) {
        tap(std::string("guild_applyInfo.main_group.") + button);
        EXPECT_EQ(sent(), message(CG_GUILD_JOIN_STATE, other, state) + message(CG_NOTICE_CANCEL, 4));
    }
    View::guildMemberInfoView().showFor(senior);
    settle();
    for (auto [button, code] : {std::pair{"btn_toMaster", 0}, {"btn_toSubmaster", 1}, {"btn_Quit", 3}}) {
        tap(std::string("guild_memberInfo.search_group.") + button);
        EXPECT_EQ(sent(), message(CG_GUILD_MEMBER_OPER, code, other));
    }
}

TEST_F(Guild, SettingsStayWithinTheirBounds)
{
    enter({});
    // Rule and level are brought into range before the arrow takes its step. Level 70 with a
    // maximum of 60 becomes 60, and one step left gives 59. Rule 9 becomes 2, and arrows at either
    // end change nothing. Where the minimum of 30 lies above the maximum of 20, the minimum wins.
    struct {
        int32_t rule, min, max, level;
        const char* arrow;
        int32_t sentRule, sentLevel;
    } rows[] = {
        {0, 10, 60, 5, "btn_left_type", 0, 10}, {2, 10, 60, 70, "btn_right_type", 2, 60}, {9, 10, 60, 60, "btn_right_lv", 2, 60},
        {1, 10, 60, 70, "btn_left_lv", 1, 59},  {1, 30, 20, 25, "btn_left_lv", 1, 30},
    };
    for (const auto& row : rows) {
        openWith(View::Any::guildGuildOptionView(), GC_GUILD_SETTING, std::vector<std::string>{"guild_1"}, row.rule, row.min,
                 row.max, row.level);
        tap(std::string("guild_guildOption.mail_main.") + row.arrow);
        tap("guild_guildOption.mail_main.btn_ok");
        // The icon is the guild's own from enter(), although the screen was offered only guild_1.
        EXPECT_EQ(sent(), message(CG_GUILD_SETTING, "guild_9", row.sentRule, row.sentLevel));
        EXPECT_FALSE(shows("guild_guildOption"));
    }
}

TEST_F(Guild, AnEditorSendsOnlyWhatWasTyped)
{
    GuildChangeMessageView& editor = View::guildChangeMessageView();
    // The editor has been shown and closed before the menu opens. If it reacted to any panel's
    // opening, its prompt would already be in the input.
    editor.show();
    editor.close();
    View::Any::guildMenuView().show();
    settle();
    Input& input = *editor.panel().searchGroup_textInput;
    EXPECT_EQ(input.text(), "") << "another panel's opening is not the editor's";

    tap("guild_menu.group_base.btn_changeguildInfo");
    // The prompt is real text in the input, so it has to count as nothing typed, just like an
    // empty input. Neither sends a request.
    for (const char* untyped : {"请输入内容", ""}) {
        EXPECT_EQ(input.text(), untyped);
        tap("guild_changeMessage.search_group.btn_OK");
        EXPECT_EQ(sent(), "");
        input.text("");
    }
    // The leading space is kept, so the text goes out untrimmed.
    input.text(" 开会");
    tap("guild_changeMessage.search_group.btn_OK");
    EXPECT_EQ(sent(), message(CG_GUILD_NOTICE, " 开会"));
    EXPECT_FALSE(shows("guild_changeMessage"));
}

TEST_F(Guild, AVisitGoesToTheMemberWhoWasAskedForLast)
{
    View::Any::guildVisitView().show();
    EXPECT_EQ(sent(), "");
    // The request names no member, so the view has to remember who was asked for. Both calls send
    // one, and the visit below must go to the second.
    View::guildVisitView().toggle(member(Long(9), 30, 0));
    View::guildVisitView().toggle(senior);
    EXPECT_EQ(sent(), message(CG_GUILD_VISIT_VIEW) + message(CG_GUILD_VISIT_VIEW));

    // A shopType of -1 is shown as free. Two options leave the third place hidden, and the visit
    // sends the position of the option, here 1.
    const std::vector<RewardSimpleInfoData> options{{.cnt = 5, .shopType = -1}, {.cnt = 15, .shopType = 6, .shopCnt = 800}};
    serverSays(GC_GUILD_VISIT_VIEW, with(options, visitPriceLayout));
    settle();
    EXPECT_EQ(reads("guild_visit.search_group.visit_0.upgrade_price"), "免费");
    EXPECT_FALSE(shows("guild_visit.search_group.visit_2"));
    tap("guild_visit.search_group.visit_1.btn_visit0");
    EXPECT_EQ(sent(), message(CG_GUILD_VISIT, other, 1));
}

TEST_F(Guild, NoRewardCanStillBeClaimed)
{
    // An empty reward shows a word in place of the price and hides the currency icon, but the
    // button still sends the claim and closes the screen.
    openWith(View::Any::guildVisitBonusView(), GC_GUILD_VISIT_REWARD_VIEW, 0, 5,
             with(std::vector<RewardSimpleInfoData>{}, moneyLayout));
    EXPECT_EQ(reads("guild_visitBonus.base_group.upgrade_price"), "无");
    EXPECT_FALSE(shows("guild_visitBonus.base_group.moneyType_icon"));
    tap("guild_visitBonus.base_group.btn_getBonus");
    EXPECT_EQ(sent(), message(CG_GUILD_VISIT_REWARD));
    EXPECT_FALSE(shows("guild_visitBonus"));
}

}  // namespace
