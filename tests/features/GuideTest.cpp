/*
 * Tests the tutorial guides with guide files written in the test itself, over a town without other
 * content. load() parses a file, tells the manager which guides are done and drops what it sent. A
 * guide is then started by a level, a task or a battle wave, and the tests tap its targets, take
 * them away or let time pass. For a wave the battle waits on a callback, counted in resumes, which
 * must come once however the guide ends, except by a logout. The last state to look at is usually
 * the overlay, the arrow and whether a guide is still known.
 */
#include "FeatureTest.h"
#include "core/res/Resource.h"
#include "core/ui/panels/Screen.h"
#include "core/utils/StringUtils.h"
#include "features/battle/BattleControler.h"
#include "features/guide/GuideData.h"
#include "features/guide/GuideManager.h"
#include "features/missions/MissionView.h"
#include "features/missions/TaskController.h"
#include "features/player/HumanController.h"
#include "features/pve/PveController.h"
#include "features/town/MainView.h"

// Guides of the test's own, in an empty town.
struct GuideTest : FeatureTest {
    GuideTest()
    {
        // The targets are mostly buttons of the town, which must have finished coming in before a
        // guide looks for them.
        View::Any::mainScene().show();
        settle();
    }
    ~GuideTest() override
    {
        // The guide file is shared by all tests, so the copy taken at construction is put back.
        Resource::guide = sample;
        View::screen().setCurrentBackGround(nullptr, false);
    }

    void load(const std::string& guides, const std::string& done = "")
    {
        Resource::guide = Xml::parse("<root>" + guides + "</root>");
        GuideManager::init(done);
        // Guides may be reported while they are set up. Dropping that here lets a test compare
        // only what it causes itself.
        sent();
    }
    static std::string step(const std::string& target, const std::string& items = "")
    {
        // The shape makes this a step with an overlay, which comes with the skip button. A step
        // with only an arrow leaves the screen free.
        return "<tutor target='" + target + "'><shape type='rect' autolayout='true'/>" + items +
               "<arrow res='UI_Effect2|UI_mouse' dir='middle' parent='target'/></tutor>";
    }
    static std::string guide(const std::string& attributes, const std::string& steps = "")
    {
        return "<guides " + attributes + ">" + steps + "</guides>";
    }
    // A guide of the stage that is being fought, which the battle waits for.
    bool startWave(const std::string& steps)
    {
        PveController& pve = Controller::pve();
        // The stage is set before the chapter is asked for, and the guide gets that same chapter.
        // If stage, chapter or wave differed, the guide would not start.
        pve.stageId = pve.stageCur = 3;
        pve.chapterCur = pve.chapterId();
        load(guide("id='1' mission='3' wave='2' chapter='" + toText(pve.chapterCur) + "'", steps) +
             guide("id='2' task='7'", step("#MainBottom:0")));
        // True means that the battle has to wait, and the callback is what lets it go on.
        return GuideManager::checkWave(GuideManager::BEGIN, 2, [this] { ++resumes; });
    }
    // The arrow is not counted here: it can stand on the screen while this is false.
    static bool isCovered() { return View::screen().guide->childCount() > 0; }

    Xml sample = Resource::guide;
    int resumes = 0;
};

TEST_F(GuideTest, TheFileHasItsDefaults)
{
    // The odd values are on purpose: a foreign element to pass over, an id in hexadecimal, an
    // empty opp, a negative argument, and attributes in the wrong case.
    const auto guides = decodeGuide(Xml::parse("<r><x/><guides id='0x10' opp=''><tutor target='#Stage:-1,x'/><tutor target='a.b'>"
                                               "<shape autolayout='True' offsetx='4'/></tutor></guides></r>"));
    // The lines below read guides[0], so a wrong number has to end the test here.
    ASSERT_EQ(guides.size(), 1u);
    EXPECT_EQ(guides[0].id, 16);
    EXPECT_EQ(guides[0].opp, "before");
    EXPECT_EQ(guides[0].tutors.at(0).function(), std::pair(std::string("Stage"), -1));
    EXPECT_EQ(guides[0].tutors.at(0).targetText(), ",Stage,-1,x");
    const TutorUIData& shape = guides[0].tutors.at(1).uiList.at(0);
    // Neither 'True' nor offsetx in small letters is taken, so the defaults false and 0 remain, as
    // does the alpha of 0.6.
    EXPECT_EQ(std::tuple(shape.alpha, shape.autoLayout, shape.offsetX), std::tuple(0.6, false, 0));
}

TEST_F(GuideTest, ALevelStartsTheFirstOpenGuideOfItsOwnOrTheOneBelow)
{
    // At level 5 only guides of levels 5 and 4 may start. 9 comes first but is done, so 4 goes
    // before 5 by its place in the file; 3 lies too low and 6 too high.
    load(guide("id='6' level='6'") + guide("id='3' level='3'") + guide("id='9' level='5'") + guide("id='4' level='4'") +
             guide("id='5' level='5'"),
         "1,9");
    // A guide without steps ends as soon as it starts and is reported as done, so the same call
    // finds the next one each time, and at last none.
    for (const std::string& told : {message(CG_FLAG_UPDATE, std::string("4")), message(CG_FLAG_UPDATE, std::string("5")), {}}) {
        GuideManager::checkLevel(5);
        EXPECT_EQ(sent(), told);
    }
}

TEST_F(GuideTest, AGuideThatCannotGoOnEndsAndTheBattleResumes)
{
    const struct {
        std::string steps;
        int frames;
        const char* why;
    } rows[] = {
        {step("nobody.btnOk"), 0, "no such screen"},
        {step("#Dance:1"), 0, "no such function"},
        {step("#MainBottom:6"), 0, "no such button"},
        {step("#Build:77"), 0, "no such building"},
        {step("mainView.mainBottomPanel.btnBag"), 0, "it is disabled"},
        {"<tutor/>", 0, "a step without overlay"},
        {step("stageinfo.btnStageChallenge"), 46, "its panel never opens"},
        {step("mainView.mainBottomPanel.none[0].x"), 320, "twenty tries"},
    };
    // Button 2 is the bag's, which one of the rows aims at.
    View::mainView().mainBottomPanel().getBtnByIndex(2)->enabled(false);
    for (const auto& row : rows) {
        // The rows share the counter, and each must bring exactly one call.
        resumes = 0;
        EXPECT_TRUE(startWave(row.steps)) << row.why;
        // The given frame is approached from both sides: a guide that lasts 46 frames still holds
        // the battle after 43 and has let it go by 49. A row with 0 must be over at the first
        // look.
        frames(row.frames - 3);
        EXPECT_EQ(resumes, row.frames == 0) << row.why;
        frames(6);
        EXPECT_EQ(resumes, 1) << row.why;
        EXPECT_FALSE(isCovered()) << row.why;
    }
}

TEST_F(GuideTest, AHangIsNoTimeInWhichAPanelCouldOpen)
{
    startWave(step("stageinfo.btnStageChallenge"));
    frames(3);
    // The clock jumps by a minute between two frames. The wait still has to last its 46 frames:
    // not over after 33, over after 48.
    clock.advance(60000);
    frames(30);
    EXPECT_EQ(resumes, 0);
    frames(15);
    EXPECT_EQ(resumes, 1);
}

TEST_F(GuideTest, WithoutTheOpeningBattleTheTourBeginsAtOnce)
{
    Controller::human().saveHumanDataDic({.level = 1}, "");
    // The file is set directly, not through load(), because here the messages sent during init()
    // are what is tested.
    Resource::guide = Xml::parse("<root>" + guide("id='999'", step("#MainBottom:0")) + "</root>");
    GuideManager::init("");
    settle();
    EXPECT_TRUE(shows("guide_skip"));
    // Both numbers are reported before the player has done anything, 1000 first, although the file
    // holds only 999.
    EXPECT_EQ(sent(), message(CG_FLAG_UPDATE, std::string("1000")) + message(CG_FLAG_UPDATE, std::string("999")));
}

TEST_F(GuideTest, EveryControlHasTheNameThatGuidesMayUse)
{
    // A row starts with the name of a panel, followed by parts of it, separated by single spaces;
    // an underscore leads into a group. Where a row goes on in a second literal, the first must
    // end with a space, or two names would run together.
    const char* const rows[] = {
        "charListView listMain typeChoose btnBack",
        "charSelect charList typeChoose",
        "charGetNewView btnOk",
        "charStateUpitemView btnClose",
        "charStarupResultView btnClose closeBtn",
        "charBaseView btnClose btnState btnEquipment bntSkill btnPrevious btnNext charStatePage charBaseBasePanel",
        "stateDataView btnClose",
        "charStateUseexpView selectExp_selectList btnClose",
        "spiritEquipView selectSpirit_btnEquip btnClose",
        "charEquipmentUpView btnUp btnClose",
        "missionView missionList btnClose",
        "company btnGuildExit btnChangeName btnChangeIcon btnChangeBorder btnOption btnGift btnClose",
        "changeNameView searchGroup_textInput searchGroup_btnOK searchGroup_btnNO searchGroup_btnAutoname",
        "changeFaceView changeFaceGroup_listFace btnClose",
        "changeBorder changeFrameGroup_listFrame btnClose",
        "selectIconView replayMain_replayList btnClose",
        "systemOptionView replayMain_btnSound btnBlackList btnClose",
        "companyLevelupView btnClose",
        "stagemap btnClose stageN stageH stageFlickLeft stageFlickRight",
        "stageinfo stageItemList btnStageChallenge btnStageSweep btnBuy btnClose",
        "stageSweepView baseWindow_sweepOne baseWindow_sweepTen baseWindow_sweepList baseWindow_btnBuy btnClose",
        "stageparty btnChangepotion btnOneclickparty btnChallenge btnClose secrHeadList emptySecrHeadList",
        "pveDeploy baseMain_btnChangepotion baseMain_btnOneclickparty baseMain_btnChallenge baseMain_party5 btnClose",
        "getStageView selectSpirit_btnEquip selectSpirit_stageList btnClose",
        "skyscraperMapView skyscraperlist btnInfo btnChange btnReplay btnClose",
        "skyscraperStageInfoView btnChallenge btnClose",
        "events1BaseView baseMain_basePart2_btnPart btnClose",
        "eventsDifficultView difficultMain_difficultList",
        "bagView ItemList tabItemlist selectItem_btnSale selectItem_btnUse selectItem_btnInformation btnClose",
        "sell selectItem_btnMinus selectItem_btnPlus selectItem_btnMax selectItem_btnSales btnClose",
        "itemUseView useBox_charListUseitem useBox_btnClose",
        "itemInfoView selectSpirit_infoList btnClose",
        "pieceCompoundView ItemList tabItemlist selectItem_btnSale selectItem_btnCompound btnClose",
        "compoundView selectCompound_btnEquip selectCompound_btnClose selectCompound_itemIconList",
        "enchantBaseView enchantMain_btnSelect enchantMain_btnEnchant enchantMain_enchantList btnClose",
        "enchantSelectView charList btnClose",
        "arenaView baseMain_btnChangepotion baseMain_btnReroll baseMain_btnRecord baseMain_btnChange baseMain_btnInfo "
        "baseMain_btnRank baseMain_btnBuy baseMain_btn btnClose",
        "arenaReplay replayMain_replayList btnClose",
        "arenaReplayMenu baseMain_btnRepeat baseMain_btnExit baseMain_btnDatacompare btnClose",
        "rankingBaseView rankingGList_rlist rankingGList_bList btnPrevious btnNext btnClose",
        "guildView btnApply btnChange btnReplay joinGroup_guildList createGroup_nameInput createGroup_btnGuildIcon "
        "createGroup_btnOk searchGroup_nameInput searchGroup_btnSearch searchGroup_guildList btnClose",
        "guildMainView guildMemberList groupGuildInfo_btnGuildMenu groupGuildInfo_btnGuildlog btnGuildShop btnClose",
        "guildMainInfoView searchGroup_btnToVisit searchGroup_btnToTalk btnClose",
        "guildMenuView groupBase_btnGuildApply groupBase_btnGuildmember groupBase_btnChangeguildInfo groupBase_btnGuildOption "
        "groupBase_btnAllmail groupBase_btnGuilddismiss",
        "guildGuildApplyView main_guildMemberList btnClose",
        "guildApplyInfoView mainGroup_btnToMaster mainGroup_btnNo btnClose",
        "guildGuildmemberView mailMain_guildMemberList mailMain_btnLastLoginTime mailMain_btnActive7 btnClose",
        "guildMemberInfoView searchGroup_btnToMaster searchGroup_btnToSubmaster searchGroup_btnQuit btnClose",
        "guildGuildOptionView mailMain_btnGuildIcon mailMain_btnLeftType mailMain_btnRightType mailMain_btnLeftLv "
        "mailMain_btnRightLv mailMain_btnOk btnClose",
        "guildChangeMessageView searchGroup_textInput searchGroup_btnOK btnClose",
        "guildAllMailView letterMain_mailInput letterMain_btnGet btnClose",
        "guildVisitView searchGroup_visit0_btnVisit0 searchGroup_visit2_btnVisit0 btnClose",
        "guildVisitBonusView baseGroup_btnGetBonus btnClose",
        "mail mailMain_mainList btnClose",
        "mailLetter letterMain_btnGet items btnClose",
        "talkBox baseMain_typeChoose baseMain_talkList baseMain_inputText baseMain_btnSend btnClose",
        "blackList blackCharlist btnClose",
        "shopBaseView shopMain_goodsList shopMain_btnRefresh shopMain_btnPrevious shopMain_btnNext btnClose",
        "shopBuyView selectItem_btnBuy selectItem_btnClose",
        "shopSalesView salesItem_saleList salesItem_btnSales btnClose",
        "inputGiftView searchGroup_textInput searchGroup_btnOK searchGroup_btnNO btnClose",
        "chargeBaseView baseMain_btnRank baseMain_GCharge_chargeList baseMain_GVip_btnPrevious baseMain_GVip_btnNext btnClose",
        "midasBaseView baseMain_btnSure btnClose",
        "loginbonusBaseView loginbonusMain_mainList loginbonusMain_btnInfo btnClose",
        "getBonesView basetext_bonesList basetext_btnOK",
        "activitiesView gActivities_bList gActivities_rlist btnClose",
        "luckydrawBaseView baseMain_baseList btnClose",
        "luckydrawResultView btnMorebuy btnOk",
        "dataCompare btnClose",
    };
    for (const std::string row : rows) {
        const std::vector<std::string> names = StringUtils::split(row, ' ');
        // Parts are looked up in the content without the panel being shown, so no row needs data
        // from a server.
        const Parts* panel = Parts::of(View::find(names[0])->content());
        for (const std::string& name : std::span(names).subspan(1)) EXPECT_FALSE(panel->part(name).isNone()) << names[0] << name;
    }
    // These paths go through the running lookup, the second with a method call in it, and must end
    // at the very object that scripts reach.
    EXPECT_TRUE(leads("mainView.mainMiddlePanel.btnSmall2", "main_middle.btn_small2"));
    EXPECT_TRUE(leads("mainView.mainBottomPanel.getBtn(btn_bag)", "main_down.btn_bag"));
}

TEST_F(GuideTest, AnArrowAloneWaitsForThePlayerToComeBack)
{
    const std::string arrowOnly =
        "<tutor target='#MainBottom:5'><arrow res='UI_Effect2|UI_mouse' dir='middle' parent='target'/></tutor>";
    // The first step has only an arrow on button 5, the second an overlay on button 0. The skip
    // button therefore tells which step the guide has reached.
    load(guide("id='1' task='1'", arrowOnly + step("#MainBottom:0")) + guide("id='2' task='2'", step("#MainBottom:1")));
    GuideManager::checkTask(1);
    frames(30);
    View::mainView().close();
    // This is far more than the 320 frames after which a search in a battle is given up.
    frames(600);
    View::mainView().show();
    frames(30);
    EXPECT_TRUE(shows("guide_arrow") && !shows("guide_skip"));

    View::mainView().close();
    frames(30);
    // Guide 2 must neither take the place of guide 1 nor end it while the town is closed.
    GuideManager::checkTask(2);  // looks for its own target in vain
    frames(600);
    View::mainView().show();
    // This is button 5, the arrow's target, so guide 1 goes on to its second step.
    tap("main_down.btn_mission");
    EXPECT_TRUE(shows("guide_skip"));

    startWave(arrowOnly);
    View::mainView().close();
    // The same kind of step, but started by a wave: here the search has to end within 330 frames,
    // for the battle is held up.
    frames(330);
    EXPECT_EQ(resumes, 1) << "a battle does not wait for her";
    View::mainView().show();
}

TEST_F(GuideTest, WhatIsStillToComeIsAwaitedAndHoldsNobody)
{
    const auto missionsCome = [this](size_t count) {
        // The ids run from 1, so the second call repeats the first mission and adds one.
        std::vector<TaskInfoData> tasks;
        while (tasks.size() < count) tasks.push_back({.id = int32_t(tasks.size()) + 1, .forward = {.type = 2}});
        serverSays(GC_TASK_DATA_LIST, -1, with(tasks, missionLayout));
        settle();
    };
    // The panel reads its type when it opens, so this comes first.
    View::missionView().panelType = TaskConst::TASK;
    View::missionView().show();
    missionsCome(1);
    // Rows count from 0. With a single mission the row [1] does not exist yet.
    load(guide("id='1' task='1'", step("missionView.missionList[1].btnMissionGo")));
    GuideManager::checkTask(1);
    // The overlay must not come before the target does, or the player could touch nothing while
    // she waits.
    frames(70);
    EXPECT_FALSE(isCovered());
    frames(600);
    EXPECT_FALSE(isCovered());
    // The second mission makes the row, and the search that is still running finds it after more
    // than 670 frames.
    missionsCome(2);
    EXPECT_TRUE(shows("guide_arrow") && shows("guide_skip"));
}

TEST_F(GuideTest, AnArrowStaysWithItsRow)
{
    std::vector<TaskInfoData> tasks;
    for (int32_t id = 1; id <= 20; ++id) tasks.push_back({.id = id, .forward = {.type = 2}});
    View::missionView().panelType = TaskConst::TASK;
    View::missionView().show();
    serverSays(GC_TASK_DATA_LIST, -1, with(tasks, missionLayout));
    settle();
    load(guide("id='1' task='1'", "<tutor target='missionView.missionList[1].btnMissionGo'>"
                                  "<arrow res='UI_Effect2|UI_mouse' dir='middle' parent='target'/></tutor>"));
    GuideManager::checkTask(1);
    // The arrow has to go when its row is scrolled away and come back with it, without the guide
    // ending in between.
    for (double position : {0, 1000, 0}) {
        static_cast<List&>(*findOnScreen("mission.mission_list")).updateListPositionByPosition(position);
        frames(40);
        EXPECT_EQ(shows("guide_arrow"), position == 0);
    }
}

TEST_F(GuideTest, ADialogIsPointedAtWhereItStands)
{
    // The target is the panel itself and no part of it.
    load(guide("id='1' task='1'", step("mail")));
    View::Any::mail().show();
    settle();
    GuideManager::checkTask(1);
    settle();
    const engine::DisplayObject &dialog = *findOnScreen("mail_list"), &arrow = *findOnScreen("guide_arrow");
    const Rect box = dialog.boundsIn(nullptr);
    // The arrow's position is relative to its parent and is turned into stage coordinates to be
    // compared with the dialog's box.
    const Point tip = arrow.parent()->toStage({arrow.x(), arrow.y()});
    EXPECT_LT((tip - middleOf(box)).length(), 20);
    // The point lies inside the dialog near its corner. A touch there must reach the dialog and
    // not the overlay above it.
    EXPECT_TRUE(isWithin(engine::Stage::instance().hitTest({box.x + 40, box.y + 40}), &dialog)) << "through the hole";
}

TEST_F(GuideTest, TheBattleResumesOnceAndNotAfterTheLogout)
{
    // Both steps aim at button 0 by different paths. The battle goes on after the first tap while
    // the second step is still up.
    startWave(step("#MainBottom:0") + step("mainView.mainBottomPanel.getBtnByIndex(0)"));
    tap("main_down.btn_home");
    EXPECT_EQ(resumes, 1);
    // Leaving the rest of the guide must not call the battle a second time.
    tap("guide_skip.btn_skip");
    EXPECT_EQ(resumes, 1);
    EXPECT_FALSE(isCovered() || shows("guide_arrow") || GuideManager::isExistGuide());

    startWave(step("#MainBottom:0"));
    // The counter still stands at 1 from above. A logout ends the guide without the call, for the
    // battle it belonged to is gone.
    logOut();
    EXPECT_EQ(resumes, 1);
    EXPECT_FALSE(isCovered() || GuideManager::isExistGuide());

    Controller::battle().battleType = BattleConst::TYPE_TOWER;
    // In a tower battle the same wave starts no guide, so the battle must not wait.
    EXPECT_FALSE(startWave(step("#MainBottom:0")));
}

TEST_F(GuideTest, AGuideThatWasCutIntoComesBackByItsTarget)
{
    startWave(step("#MainBottom:5") + step("#MainBottom:0"));
    // Guide 2 of startWave() belongs to task 7 and cuts into the first step of guide 1.
    GuideManager::checkTask(7);
    settle();
    tap("guide_skip.btn_skip");
    EXPECT_EQ(resumes, 1);
    // The skip button ended guide 2 only. Guide 1 is back, but just with its arrow, so the player
    // is free to go on with it or not.
    EXPECT_TRUE(!isCovered() && shows("guide_arrow") && GuideManager::isExistGuide());
    tap("main_down.btn_mission");
    // Touching the target of the first step, button 5, takes guide 1 to its second, now with the
    // overlay again.
    EXPECT_TRUE(shows("guide_skip"));
    tap("main_down.btn_home");
    EXPECT_FALSE(isCovered() || GuideManager::isExistGuide());
}

TEST_F(GuideTest, AStoryThatIsCutShortMovesNoOtherGuide)
{
    load(guide("id='1' task='1' preStory='C_00_login_1'", step("#MainBottom:1")) +
         guide("id='2' task='2' preStory='C_00_login_2'", step("#MainBottom:2")) +
         guide("id='3' task='3'", step("#MainBottom:0")));
    // The check for task 2 comes while the story of guide 1 is running and cuts it short.
    for (int32_t task : {1, 2}) {
        GuideManager::checkTask(task);
        settle();
        EXPECT_TRUE(shows("story"));
        // A story that was cut is no finished guide, so neither may be reported as done.
        EXPECT_EQ(sent(), "");
    }
    GuideManager::checkTask(3);
    EXPECT_FALSE(shows("story"));
    // Guide 3 has this one step. Were guide 1 or 2 set off by the end of its story, its overlay
    // would still cover the screen.
    tap("main_down.btn_home");
    EXPECT_FALSE(isCovered());
}

TEST_F(GuideTest, ATargetThatGoesTakesItsGuideAlong)
{
    startWave(step("#MainBottom:3"));
    // The button is destroyed while the overlay stands on it, so the guide must let go of it at
    // once.
    View::mainView().mainBottomPanel().getBtnByIndex(3)->destroy();
    frames(2);
    EXPECT_FALSE(shows("guide_skip") || GuideManager::isExistGuide());
    // The frames run past the limit of a search, to show that the battle is not called again by a
    // wait left over.
    frames(330);
    EXPECT_EQ(resumes, 1);
}

TEST_F(GuideTest, APictureOfAStepFadesIn)
{
    startWave(step("#MainBottom:0", "<image res='star_on' fadein='alpha=0:1,dur=0.6'/>"));
    // Nine frames are about half of the 0.6 that the fade lasts. The wide tolerance allows for a
    // few frames more or less before it starts.
    frames(9);
    ASSERT_TRUE(shows("story_image"));
    EXPECT_NEAR(findOnScreen("story_image")->alpha(), 0.5, 0.15);
}
