#include "features/battle/battlePanels.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "features/battle/DataCompareView.h"
#include "features/fight/BattleConst.h"
#include "widgets/cells.h"
#include "widgets/pictures.h"

using namespace BattleConst;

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
    continueX_ = btnContinue->x();
    btnContinue->onClick = [this] { funcallback(VIEWFUN_RESULT_EXIT); };
    btnReplay->onClick = [this] { funcallback(VIEWFUN_RESULT_REPLAY); };
}

void StageResultPanel::updateData(const RecordResultInfo& record, bool canReplay)
{
    stageName->text(record.stageName);
    int32_t star = 0;
    for (const Ref<SkinImage>& trophy : {trophy1, trophy2, trophy3})
        showPicture(trophy, ++star <= record.stars ? URLConst::tassei_on : URLConst::tassei_off);
    popularityNum->text(toText(record.campanyExp));
    moneyNum->text(toText(record.moneyReward));
    expNum->text(toText(record.heroexpReward));
    for (size_t i = 0; i < heads_.size(); ++i) {
        heads_[i]->targetGroup->visible(i < record.secrs.size());
        if (i < record.secrs.size()) heads_[i]->setLevelData(record.secrs[i]);
    }
    listItem->dataProvider(record.dropItems);
    noItems->visible(record.dropItems.empty());
    btnReplay->visible(canReplay);
    btnContinue->x(canReplay ? continueX_ : (width() - btnContinue->width()) / 2);
}

void StageLosePanel::configUI()
{
    panelType(PanelType::dialog);
    isClosePanelByClickMask = false;
    part("Image2", Image);
    btnClose->onClick = [this] { funcallback(VIEWFUN_RESULT_REPLAY); };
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
    btnExit->onClick = [this] { funCallBack(VIEWFUN_EXIT); };
    btnContinue->onClick = [this] { funCallBack(VIEWFUN_GOON); };
}
