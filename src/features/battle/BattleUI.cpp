/*
 * Builds the layers and controls of the battle scene and writes into them what it is told.
 * configUI adds the parts from back to front and ties the buttons to funCallback, which the owner
 * must set before a tap can come. initBattleUI then fits the top bar to the type of battle, and
 * the update methods refresh it while the fight runs. The totals of money and items are kept here,
 * as running sums.
 */
#include "features/battle/BattleUI.h"

#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "core/utils/StringUtils.h"
#include "core/utils/TouchUtils.h"
#include "widgets/heads.h"
#include "widgets/parts.h"

using namespace BattleConst;

void BattleUI::configUI()
{
    name("battle");
    sceneId = SceneId::battle;
    auto controls = make<Group>();
    controls->styleName("main_battle");
    add(controls);
    hud_ = make<MainBattleBaseProxy>(controls);
    // The layout counts its groups from 1, the slots count from 0: slot 0 takes char_group_1.
    for (size_t slot = 0; slot < headList.size(); ++slot)
        headList[slot] = make<BattleHead>(controls->named("MB_down.char_group_" + std::to_string(slot + 1)));
    // Needs hud_, from which it takes the place of the item counter. It comes before the buttons,
    // the cut-in and the curtain, so that these lie above the fight, with the curtain on top.
    buildLayers();

    autoMode = hud_->autoMode;
    for (Component* button : std::initializer_list<Component*>{autoMode.get(), hud_->speed.get()}) {  // before the fight
        // The button moves from the group to the scene, so the group's own offset is added: 30 in
        // a group at 100 becomes 130.
        button->x(button->x() + controls->x());
        add(button);
    }
    hud_->speed->visible(Resource::settings.DEBUG);
    add(nextBattleBtn = make<SkeletonSprite>());
    nextBattleBtn->name("nextBattleBtn");
    nextBattleBtn->initRes(URLConst::UI_NEXTWAVE, {}, true, false);
    nextBattleBtn->place(Global::WIN_WIDTH - 150, 370);
    nextBattleBtn->touchable(true);
    nextBattleBtn->visible(false);
    add(cutInUI = make<CutInUI>());
    add(battleFadeUI = make<BattleMapFade>());

    part("autoMode", autoMode);
    part("fpsBtn", hud_->speed);
    part("nextBattleBtn", nextBattleBtn);
    part("headList", headList);
    part("getHead", [this](const Value& pos) { return getHead(pos.integer()); });

    autoMode->onClick = [this] { funCallback(VIEWFUN_AUTOMODE); };
    hud_->MBTop_pause->onClick = [this] { funCallback(VIEWFUN_PAUSE); };
    hud_->speed->onClick = [this] { funCallback(VIEWFUN_FPS_CHANGE); };
    nextBattleBtn->onTouch().add([this](const engine::TouchEvent& touch) {
        if (!TouchUtils::getIsTouch(touch)) return;
        // Hidden before the code is sent, so one showing of the button does not give two taps.
        nextBattleBtn->visible(false);
        funCallback(VIEWFUN_NEXTBATTLE);
    });
}

void BattleUI::buildLayers()
{
    const Point corner = offset(Global::WIN_WIDTH, Global::WIN_HEIGHT);
    add(boxUI = make<BattleBoxManager>());
    // The target is the middle of the item counter in scene coordinates: with the corner at 20 and
    // a counter at 600 that is 80 wide, 20 + 600 + 40 = 660.
    boxUI->itemPos = {corner.x + hud_->MBTop_MBTopItem->x() + hud_->MBTop_MBTopItem->width() / 2, 12};
    boxUI->onItem = {this, &BattleUI::addBoxItem};
    // The three layers share one corner, so a point means the same place in each. They lie over
    // the controls and must let touches through, or the pause button could not be reached.
    for (Ref<engine::Container>* layer : {&fightLayout, &skillLayout, &txtLayout}) {
        add(*layer = make<engine::Container>());
        (*layer)->place(corner.x, corner.y);
        (*layer)->touchable(false);
    }
}

// The map moves to the middle, not the scene.
void BattleUI::initPos()
{
    background->touchable(false);
    // Half of the difference goes to each side. A map wider than the window gets a negative x: 960
    // - 1200 gives -120, and 120 is cut off left and right. The scenery follows, to stay in line
    // with the map.
    background->x((Global::WIN_WIDTH - toInt(toNumber(Resource::Const.child("BATTLE_MAP_WIDTH").text()))) / 2);
    sceneryLayer->x(background->x());
}

void BattleUI::initBattleUI(int32_t type, bool isShowTime)
{
    const bool isArena = type == TYPE_ARENA;
    // In the arena the title and the timer exclude each other: without a time to show it is a
    // replay, and the title stands instead.
    hud_->MBTop_replayTitle->visible(isArena && !isShowTime);
    hud_->MBTop_MBTopTimer->visible(!isArena || isShowTime);
    if (isArena) hud_->MBTop_MBTopTimer->y(hud_->MBTop_replayTitle->y());  // no count of waves stands above it
    setVisible(isArena, hud_->MBTop_atkChar, hud_->MBTop_defChar);
    setVisible(!isArena, hud_->MBTop_MBTopMoney, hud_->MBTop_MBTopItem, hud_->MBTop_waveNum);
    hud_->MBTop_pause->visible(!isArena && type != TYPE_GUIDE_BATTLE);
    // Adding 0 changes no total but writes the present one into its label.
    addBoxMoney(0);
    addBoxItem(0);
}

void BattleUI::updateReportCompanys(const CompanyInfoData& company1, const CompanyInfoData& company2)
{
    // One type of proxy serves both headers, so the defender's name goes into a part called
    // atkName as well.
    const auto show = [](const Ref<Group>& header, const CompanyInfoData& company) {
        const auto parts = make<BattleCompanyBaseProxy>(header);
        make<SecretaryHeadProxy>(parts->faceGroup)->setData(company);
        parts->atkName->text(company.name);
    };
    show(hud_->MBTop_atkChar, company1);
    show(hud_->MBTop_defChar, company2);
}

void BattleUI::updateBattleUI(const std::string& bg, const std::string& sound)
{
    loadBackGound(bg);
    if (!sound.empty()) SoundManager::playMusic(sound);
}

void BattleUI::updateBattleCnt(int32_t curBattleNum, int32_t maxBattleNum)
{
    hud_->MBTop_waveNum->text(StringUtils::outOf(curBattleNum, maxBattleNum));
}

void BattleUI::updateTimer(double ms)
{
    // Rounded down and kept from going below zero: 61999 ms shows 61 seconds, and -20 ms, which
    // would round to -1, shows 0.
    const double seconds = std::max(0.0, std::floor(ms / 1000));
    // The text is rebuilt only when the second changes. secondsShown_ starts as NaN, which differs
    // from any number, so the first call writes.
    if (seconds != std::exchange(secondsShown_, seconds))
        hud_->MBTop_MBTopTimer_timerText->text(StringUtils::secondToString(seconds));
}

void BattleUI::updateFps(int32_t fps) { hud_->speed->label(getLang("battle_speed", {fps})); }
void BattleUI::addBoxMoney(int32_t num) { hud_->MBTop_MBTopMoney_moneyNum->text(toText(moneyNum_ += num)); }
void BattleUI::addBoxItem(int32_t num) { hud_->MBTop_MBTopItem_itemNum->text(toText(itemNum_ += num)); }
// The check comes before the index, so an enemy's position gives null and does not read past
// headList.
Ref<Group> BattleUI::getHead(int32_t pos) const { return isSlot(pos) ? headList[size_t(pos)]->targetGroup : nullptr; }
double BattleUI::topBarHeight() const { return hud_->MBTop->height(); }
