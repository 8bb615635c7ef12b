/*
 * Fills the result, defeat and pause panels of a battle and passes their buttons on as codes
 * through a callback that the owner sets. configUI wires the buttons; in the result panel it also
 * gathers the heads and notes the place of a button, which updateData needs later. What the panels
 * show then comes from outside, through updateData, setCompareData and speakOfReplay.
 */
#include "features/battle/battlePanels.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "features/battle/DataCompareView.h"
#include "features/fight/BattleConst.h"
#include "widgets/cells.h"
#include "widgets/parts.h"
#include "widgets/pictures.h"

using namespace BattleConst;

namespace {
constexpr double nameGap = 14;
constexpr double dropWidth = 80, dropGap = 10, mostDropsInView = 6;
}  // namespace

// Defined here because the header only declares SecretaryHead, while the Refs in heads_ need the
// full type when they are released.
StageResultPanel::StageResultPanel() = default;
StageResultPanel::~StageResultPanel() = default;

void StageResultPanel::configUI()
{
    panelType(PanelType::dialog);
    isClosePanelByClickMask = false;
    panelEffectType = PanelEffect::zoom;
    for (const Ref<Group>& face : {faceGroup1, faceGroup2, faceGroup3, faceGroup4, faceGroup5, faceGroup6})
        heads_.push_back(make<SecretaryHead>(face));
    listItem->setCellRender<ItemBaseCellTip>();
    // Noted before updateData can move the button to the middle, so that a later record with a
    // replay finds its place again.
    continueX_ = btnContinue->x();
    btnContinue->onClick = [this] { funcallback(VIEWFUN_RESULT_EXIT); };
    btnReplay->onClick = [this] { funcallback(VIEWFUN_RESULT_REPLAY); };
}

void StageResultPanel::updateData(const RecordResultInfo& record, bool canReplay)
{
    updateTitle(record.stageName);
    updateStars(record.stars);
    popularityNum->text(toText(record.campanyExp));
    moneyNum->text(toText(record.moneyReward));
    expNum->text(toText(record.heroexpReward));
    updateSecret(record.secrs);
    updateDropItems(record.dropItems);
    btnReplay->visible(canReplay);
    // Without its neighbour the button is centred: 200 wide in a panel of 600, it goes to 200.
    btnContinue->x(canReplay ? continueX_ : (width() - btnContinue->width()) / 2);
}

// The arena has no stage to name: there the trophies have their block to themselves.
void StageResultPanel::updateTitle(const std::string& name)
{
    stageName->text(name);
    const Rect letters = stageName->textBounds();
    // The ornaments keep their distance from the letters, not from the text field. With the field
    // at 100 and letters from 40 on, 120 wide, the right one stands at 100 + 40 + 120 + 14 = 274.
    nameLeft->x(stageName->x() + letters.x - nameLeft->width() - nameGap);
    nameRight->x(stageName->x() + letters.x + letters.width + nameGap);
    setVisible(!name.empty(), nameLeft, nameRight);
    const double drop = name.empty() ? 20 : 0;
    // Moved by the difference from the last time, so that calls do not add up: from 0 to 20 by 20,
    // from 20 to 20 not at all, and back by -20.
    for (const Ref<SkinImage>& trophy : {trophy1, trophy2, trophy3}) trophy->y(trophy->y() + drop - trophyDrop_);
    trophyDrop_ = drop;
}

void StageResultPanel::updateStars(int32_t count)
{
    for (int32_t star = 0; const Ref<SkinImage>& trophy : {trophy1, trophy2, trophy3})
        showPicture(trophy, ++star <= count ? URLConst::tassei_on : URLConst::tassei_off);
}

void StageResultPanel::updateSecret(const std::vector<PveCharterUpdateInfoData>& secrs)
{
    const size_t count = std::min(secrs.size(), heads_.size());
    const double step = faceGroup2->x() - faceGroup1->x();
    // Centres the heads that are shown. Three heads of 80 at a step of 100 in a panel of 700 begin
    // at (700 - 80 - 200) / 2 = 210. count becomes a double before 1 is taken off, as an unsigned
    // 0 would wrap round.
    const double first = (width() - faceGroup1->width() - step * (double(count) - 1)) / 2;
    for (size_t i = 0; i < heads_.size(); ++i) {
        heads_[i]->targetGroup->visible(i < count);
        heads_[i]->targetGroup->x(std::floor(first) + step * double(i));
        if (i < count) heads_[i]->setLevelData(secrs[i]);
    }
}

void StageResultPanel::updateDropItems(const std::vector<PveItemInfoData>& items)
{
    const double inView = std::clamp(double(items.size()), 1.0, mostDropsInView);
    // The gap behind the last item is taken off: three items need 3 * 90 - 10 = 260. From six on
    // the width stays at 530, and an empty list keeps the width of one item.
    listItem->width(inView * (dropWidth + dropGap) - dropGap);
    listItem->x((width() - listItem->width()) / 2);
    listItem->showFromTop(items);
    noItems->visible(items.empty());
}

void StageLosePanel::configUI()
{
    panelType(PanelType::dialog);
    isClosePanelByClickMask = false;
    part("Image2", Image);
    btnClose->onClick = [this] { funcallback(VIEWFUN_RESULT_REPLAY); };
    // The lists are read at the click, so setCompareData may come after this wiring.
    btnData->onClick = [this] {
        View::dataCompare().setCompareData(own_, enemies_);
        View::dataCompare().show();
    };
}

void StageLosePanel::setCompareData(std::vector<DataCompare> own, std::vector<DataCompare> enemies)
{
    own_ = std::move(own);
    enemies_ = std::move(enemies);
}

void MainbattleMenuPanel::configUI()
{
    isOfBattle = true;
    btnExit->onClick = [this] { funCallBack(VIEWFUN_EXIT); };
    btnContinue->onClick = [this] { funCallBack(VIEWFUN_GOON); };
}

// Changes the words alone; the buttons keep the codes that configUI gave them.
void MainbattleMenuPanel::speakOfReplay()
{
    title->text(getLang("battle_replayPaused"));
    btnExit->label(getLang("battle_replayExit"));
    btnContinue->label(getLang("battle_replayGoOn"));
    continueTips->text(getLang("battle_replayGoOnTips"));
}
