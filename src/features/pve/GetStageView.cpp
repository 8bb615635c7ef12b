#include "features/pve/GetStageView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/bag/ItemController.h"
#include "features/secr/SecrController.h"
#include "layouts/get_stage.h"
#include "widgets/ItemProxy.h"
#include "widgets/dropStages.h"

DEFINE_SCREEN(getStageView, GetStageView)

class GetStagePanel : public DialogPanel<GetStageBasePanel> {
public:
    void setData()
    {
        const Value fragment = Controller::secr().getCurSelectSecrData()[SecrConst::FRAGS][0];
        const ItemInfoData item = fragment.isNone() ? ItemInfoData() : fragment.as<ItemInfoData>();
        selectSpirit_stageList->dataProvider(item.stageSis);
        selectSpirit_stageList->visible(item.shopSis.empty());
        selectSpirit_selectDroptext->text(item.shopSis);
        icon_->setData(fragment, false);
        selectSpirit_selectName->text(
            StringUtils::getHtmlTextWidthColor(item.name, URLConst::getQualityColorByquality(item.quality)));
        selectSpirit_selectNum->text(fragment.isNone() ? "" : getLang("holdNum", {Controller::item().getItemNumByID(item.id)}));
    }

private:
    void configUI() override
    {
        icon_ = make<ItemProxy>(selectSpirit_selectIcon);
        selectSpirit_stageList->setCellRender<BcGetStageCell>();
        selectSpirit_btnEquip->onClick = {this, &BasePanel::close};
    }

    Ref<ItemProxy> icon_;
};

void GetStageView::opened() { panel().setData(); }
