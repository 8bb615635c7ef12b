/*
 * Checks the popup that lists received rewards, and how it takes turns with the panel that reveals
 * a new secretary. Each test sends reward messages, with frames run between them where timing
 * matters, and then looks at the popup and its panel. The popup is shared through the view
 * registry, so the fixture destroys it after each test.
 */
#include "core/mvc/registry.h"
#include "features/rewards/GetBonesPanel.h"
#include "features/rewards/GetBonesView.h"
#include "features/secr/CharGetNewView.h"
#include "features/sign/SignControll.h"
#include "hearing.h"
#include "model/CurrencyConst.h"
#include "ui/UiTest.h"

namespace {

struct Rewards : UiTest {
    Rewards()
    {
        reveal->panelType(PanelType::prompt);
        reveal->panelEffectType = PanelEffect::zoom;
    }
    ~Rewards() override
    {
        popup.destroy();
        reveal->destroy();
    }
    static void receive(size_t count, int32_t flag = 0)
    {
        const std::vector<RewardSimpleInfoData> rewards(count, {.type = CurrencyConst::COIN, .cnt = 5});
        serverSays(MessageType::GC_REWARD_MESSAGE, with(rewards, rewardLayout), flag);
    }
    GetBonesPanel& panel() { return dynamic_cast<GetBonesPanel&>(*popup.content()); }

    GetBonesView& popup = View::getBonesView();
    // A bare panel under the reveal's UID is enough here, because the popup has to wait for that
    // panel and not for its content.
    Ref<BasePanel> reveal = make<BasePanel>("base_dialog", CharGetNewView::UID);
};

}  // namespace

TEST_F(Rewards, ASignInsVipLevelIsToldOnceAndNewRowsReplaceTheOld)
{
    // Flag 1 brings the line, worded by the claimed level: 3 is named, 0 gets the general text.
    // Flags 0 and 2 leave it blank.
    const struct {
        std::optional<int32_t> claimed;
        int32_t flag;
        std::string line;
    } rows[] = {{3, 1, "VIP3及以上，这份奖励为双倍"}, {{}, 0, ""}, {0, 1, "VIP等级越高，奖励越丰厚"}, {0, 2, ""}};
    receive(1);
    // Taken with one reward, to show at the end that nine rows and a tip leave no extra height
    // behind.
    const double height = panel().height();
    for (const auto& row : rows) {
        if (row.claimed) Controller::sign().signVipLevel = *row.claimed;
        receive(9, row.flag);
        EXPECT_EQ(panel().basetext_vipTips->text(), row.line);
        EXPECT_TRUE(popup.isOpen());
    }
    receive(1);
    EXPECT_EQ(panel().basetext_bonesList->dataProvider().size(), 1u);
    EXPECT_EQ(panel().height(), height);
}

TEST_F(Rewards, NewRowsAreShownFromTheirTop)
{
    receive(9);
    // Lets the popup finish opening before the list is scrolled.
    frames(20);
    panel().basetext_bonesList->updateListPositionByPosition(200);
    frames(1);
    ASSERT_EQ(panel().basetext_bonesList->scrollPosition(), 200);
    receive(9);
    frames(1);
    EXPECT_EQ(panel().basetext_bonesList->scrollPosition(), 0);
}

TEST_F(Rewards, ThePopupWaitsUntilTheRevealHasGone)
{
    for (bool isOpening : {false, true}) {  // a popup before it, behind which the reveal is queued
        if (isOpening) receive(1);
        reveal->show();
        receive(2);
        frames(60);
        EXPECT_TRUE(reveal->isShown());
        reveal->hide();
        // Eight frames after hiding the popup must still be closed, and 30 more must be enough to
        // open it.
        frames(8);
        EXPECT_FALSE(popup.isOpen());
        frames(30);
        EXPECT_TRUE(popup.isOpen());
        popup.close();
        frames(20);
    }
}

TEST_F(Rewards, AWaitingPopupDoesNotFollowThePlayerToTheLogin)
{
    reveal->show();
    receive(1);
    // Has to come while the popup still waits; hiding the reveal afterwards would otherwise
    // release it.
    PanelView::closeAll();
    reveal->hide();
    frames(60);
    EXPECT_FALSE(popup.isOpen());
}
