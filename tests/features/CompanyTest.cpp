/*
 * Opens the panels around the company card and checks them against made-up server lists and player
 * data. The pickers are filled by list messages, which may come before a panel has had its turn to
 * open, and a pick sends the chosen id and closes the picker. Several tests leave out settling on
 * purpose, to catch a panel that is still waiting or has just opened.
 */
#include "FeatureTest.h"
#include "core/res/lang.h"
#include "core/sys/LocalStore.h"
#include "core/ui/controls/List.h"
#include "engine/io/Files.h"
#include "features/company/CompanyLevelupData.h"
#include "features/company/IconOrBorderInfoData.h"
#include "features/company/SelectIconView.h"
#include "features/login/LoginController.h"
#include "features/player/HumanController.h"

namespace {

struct CompanyProfile : FeatureTest {
    using Choices = std::vector<IconOrBorderInfoData>;

    // The flag decides whether an entry can be picked; the description is what a tap on a locked
    // one shows as a toast.
    static Choices choices(std::initializer_list<std::pair<int32_t, int32_t>> idsWithFlags)
    {
        Choices all;
        for (auto [id, isCanSet] : idsWithFlags) all.push_back({.id = id, .desc = "Not yet", .res = "lan", .isCanSet = isCanSet});
        return all;
    }
    // The ids row by row; "-" is a divider.
    static std::string rowsOf(const std::string& list)
    {
        auto idOf = [](const Value& entry) { return std::to_string(entry.as<IconOrBorderInfoData>().id); };
        std::string text;
        for (const Value& row : dynamic_cast<List&>(*findOnScreen(list)).dataProvider().items()) {
            if (!text.empty()) text += " ";
            // A row of portraits holds several entries, whose ids are joined without a gap:
            // "12345" is one row of five. One-digit ids keep that readable.
            for (const Value& entry : row.items()) text += idOf(entry);
            // A row without items is either a single border, which carries the entry itself, or
            // the divider.
            if (row.items().empty()) text += row.is<IconOrBorderInfoData>() ? idOf(row) : "-";
        }
        return text;
    }
    void open(IView& view)
    {
        view.show();
        settle();
    }

    const std::string faces = "change_face.change_face_group.list_face", borders = "change_frame.change_frame_group.list_frame";
};

TEST_F(CompanyProfile, TheGuildIsLeftOnlyWhenConfirmedAndTheCardFollows)
{
    Controller::human().saveHumanDataDic({.guildName = "灯塔"}, "");
    open(View::Any::company());
    EXPECT_EQ(reads("company.guild_name"), "商会名称：灯塔");
    for (const char* button : {"btn0", "btn1"}) {
        // In the second round this shows that btn0 sent nothing, so the one message at the end
        // comes from btn1.
        EXPECT_EQ(sent(), "");
        tap("company.btn_guild_exit");
        tap(std::string("buyOK_base.") + button);
    }
    EXPECT_EQ(sent(), message(CG_GUILD_EXIT));

    // The new data are stored before they are announced, so the open card can read them when the
    // notice comes.
    Controller::human().saveHumanDataDic({}, "");
    notify(NotificationConst::UPDATE_HUMAN_DATA);
    settle();
    EXPECT_EQ(reads("company.guild_name"), "商会名称：无公会");
    EXPECT_EQ(reads("company.guild_ID"), "商会ID：无公会");
    EXPECT_FALSE(shows("company.btn_guild_exit"));
}

TEST_F(CompanyProfile, PortraitsStandByIdInRowsOfFiveAroundTheDivider)
{
    // Flag 1 puts an entry before the divider and 0 after it; with 7 a portrait is left out, so
    // the second list gives "22 -". A repeated id stays twice, and the divider stands even in an
    // empty list.
    const std::pair<Choices, std::string> lists[] = {
        {{}, "-"},
        {choices({{2, 1}, {2, 1}, {1, 7}}), "22 -"},
        {choices({{9, 0}, {7, 1}, {6, 1}, {5, 1}, {4, 1}, {3, 1}, {2, 1}, {1, 1}, {8, 0}, {0, 0}}), "12345 67 - 089"},
    };
    open(View::Any::changeFaceView());
    EXPECT_EQ(sent(), message(CG_COMPANY_ICON_LIST));
    for (const auto& [list, rows] : lists) {
        serverSays(GC_COMPANY_ICON_LIST, with(list, faceLayout));
        EXPECT_EQ(rowsOf(faces), rows);
    }
    settle();
    // The rows are now "12345", "67", "-" and "089". The divider does nothing, the second face of
    // the last row is the locked 8, and the second face of row 1 is 7.
    tap(faces + "[2].divider");
    tap(faces + "[3].face2");
    EXPECT_EQ(reads("toast"), "Not yet");
    tap(faces + "[1].face2");
    EXPECT_EQ(sent(), message(CG_COMPANY_ICON, 7));
    EXPECT_FALSE(shows("change_face"));
}

TEST_F(CompanyProfile, PortraitsThatComeWhileThePickerWaitsForItsTurnAreKept)
{
    View::Any::company().show();
    // Not settled, so the picker is still waiting behind the company panel when its list arrives.
    View::Any::changeFaceView().show();
    ASSERT_FALSE(shows("change_face"));
    serverSays(GC_COMPANY_ICON_LIST, with(choices({{1, 1}}), faceLayout));
    settle();
    EXPECT_EQ(rowsOf(faces), "1 -");
}

TEST_F(CompanyProfile, BordersKeepTheirOrderAndHaveADividerOnlyBeforeLockedOnes)
{
    // Unlike a portrait, a border with flag 7 is kept and can be picked. Each group stays in the
    // order received: 4, 3, 2, 1 with flags 0, 1, 0, 7 becomes "3 1 - 4 2".
    const std::pair<Choices, std::string> lists[] = {
        {{}, ""},
        {choices({{2, 1}, {1, 7}}), "2 1"},
        {choices({{1, 0}}), "- 1"},
        {choices({{4, 0}, {3, 1}, {2, 0}, {1, 7}}), "3 1 - 4 2"},
    };
    for (const auto& [list, rows] : lists) {
        // Nothing calls `show()` here; the list itself brings up the picker.
        serverSays(GC_COMPANY_BORDER_LIST, with(list, borderLayout));
        settle();
        EXPECT_EQ(rowsOf(borders), rows);
    }
    tap(borders + "[2].divider");
    tap(borders + "[3].border");
    EXPECT_EQ(reads("toast"), "Not yet");
    tap(borders + "[1].border");
    EXPECT_EQ(sent(), message(CG_COMPANY_BORDER, 1));
    EXPECT_FALSE(shows("change_frame"));
}

TEST_F(CompanyProfile, TheButtonForTheSoundSaysWhatIsHeardThoughNothingCanBeStored)
{
    LocalStore::clear();
    engine::files::write({engine::Root::storage, "temp"}, {});  // where its folder belongs
    open(View::Any::systemOptionView());
    const std::string button = "system_option.replay_main.btn_sound";
    // The label names what the next tap will do, so it has to change with each tap although the
    // store cannot be written.
    for (const char* label : {"关闭声音", "打开声音", "关闭声音"}) {
        EXPECT_EQ(reads(button), label);
        tap(button);
    }
    // Removed again so that later tests can store.
    engine::files::remove({engine::Root::storage, "temp"});
}

TEST_F(CompanyProfile, ASecondLevelTakesThePlaceOfTheFirst)
{
    Controller::login().buildDataList = {{.id = 4, .name = "邮局"}, {.id = 8, .name = "竞技场"}};
    // The first four numbers are the values before and the last four those after, so the level
    // goes from 1 to 5. The names of the new buildings follow the order of the ids sent, 8 before
    // 4, not that of `buildDataList`.
    serverSays(GC_COMPANY_LEVELUP, 1, 2, 3, 4, 5, 6, 7, 8, std::vector<int32_t>{8, 4});
    settle();
    std::string shown;
    for (std::string row : {"company_lv", "cost", "cost_limit", "slv_limit"})
        for (const char* side : {"_before", "_after"}) shown += reads("company_levelup.starup_main." + row + side) + " ";
    EXPECT_EQ(shown, "公司等级：1 5 当前体力：2 6 体力上限：3 7 秘书等级限制：4 8 ");
    EXPECT_EQ(reads("company_levelup.starup_main.NewFunc.FuncOpenTips"), "新开放：竞技场,邮局");

    // Arrives while the first panel is still up; its empty list must clear the names shown before.
    serverSays(GC_COMPANY_LEVELUP, with(CompanyLevelupData{}, companyLevelupLayout));
    settle();
    EXPECT_EQ(reads("company_levelup.starup_main.NewFunc.FuncOpenTips"), "");
}

TEST_F(CompanyProfile, EachRenamingBeginsEmptyAndThenSuggestsAName)
{
    const std::string input = "change_name.search_group.text_input";
    // One entry in each list leaves a single possible name, so the suggestion is known beforehand.
    Resource::addNamesRes(R"([["晨光"], ["贸易"]])");
    open(View::Any::changeNameView());
    tap("change_name.search_group.btn_NO");
    EXPECT_EQ(sent(), "");

    View::Any::changeNameView().show();
    // Two frames are too early for the suggestion, so what an earlier opening left in the input
    // would show here.
    frames(2);
    EXPECT_EQ(reads(input), "");
    settle();
    tap("change_name.search_group.btn_OK");
    EXPECT_EQ(sent(), message(CG_COMPANY_RENNAME, "晨光贸易"));
    EXPECT_FALSE(shows("change_name"));
}

TEST_F(CompanyProfile, TheIconPickerTellsOfPicksAndOnceOfEachClosing)
{
    Overheard picks(NotificationConst::NOTIFY_SELECT_ICON), closings(NotificationConst::NOTIFY_CLOSE_SELECT_ICON_PANEL);
    View::selectIconView().show();
    // The icons are handed over before the panel has settled, and must still be there for the tap.
    View::selectIconView().setData({"guild_1", "guild_2"});
    settle();
    tap("select_icon.replay_main.replay_list[1].item_image");
    ASSERT_EQ(picks.args.size(), 1u);
    EXPECT_EQ(picks.args[0][0].text(), "guild_2");
    EXPECT_EQ(closings.args.size(), 0u);

    tap("select_icon.btn_close");
    open(View::selectIconView());
    open(View::Any::changeNameView());
    // One closing comes from the button and one from the name panel taking the place of the
    // picker; a closing told twice would make more than two.
    EXPECT_EQ(closings.args.size(), 2u);
}

}  // namespace
