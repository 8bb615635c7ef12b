/*
 * Shows where the fragment of the selected secretary can be obtained: a list of stages, or a text
 * when the item names a shop. The panel fills itself from the store at once and again when fresh
 * secretary data has been saved.
 */
#include "features/pve/GetStageView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/ui/panels/stretch.h"
#include "core/utils/StringUtils.h"
#include "features/bag/ItemController.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"
#include "layouts/get_stage.h"
#include "widgets/ItemProxy.h"
#include "widgets/dropStages.h"

DEFINE_SCREEN(getStageView, GetStageView)

class GetStagePanel : public DialogPanel<GetStageBasePanel> {
public:
    void setData()
    {
        // Without a fragment an empty item stands in, which leaves an empty list one row high and
        // no count.
        const Value fragment = Controller::secr().getCurSelectSecrData()[SecrConst::FRAGS][0];
        const ItemInfoData item = fragment.isNone() ? ItemInfoData() : fragment.as<ItemInfoData>();
        selectSpirit_stageList->dataProvider(item.stageSis);
        selectSpirit_stageList->visible(item.shopSis.empty());
        selectSpirit_selectDroptext->text(item.shopSis);
        icon_->setData(fragment, false);
        selectSpirit_selectName->text(
            StringUtils::getHtmlTextWidthColor(item.name, URLConst::getQualityColorByquality(item.quality)));
        selectSpirit_selectNum->text(fragment.isNone() ? "" : getLang("holdNum", {Controller::item().getItemNumByID(item.id)}));
        fitTo(item.shopSis.empty() ? double(item.stageSis.size()) : SHOP_TEXT_ROWS);
    }

private:
    static constexpr double ROW_PITCH = 96, MOST_ROWS = 3.5, SHOP_TEXT_ROWS = 1.5;

    void fitTo(double rows)
    {
        const List& list = *selectSpirit_stageList;
        // Passes on the difference from the list's present height. Two stages need 2 * 96 = 192,
        // five are cut to 3.5 * 96 = 336, and a shop text takes 144.
        stretchAt(*this, list.y() + list.height() / 2, std::clamp(rows, 1.0, MOST_ROWS) * ROW_PITCH - list.height());
    }

    void configUI() override
    {
        // setData uses this icon, so it has to be made before the first call.
        icon_ = make<ItemProxy>(selectSpirit_selectIcon);
        selectSpirit_stageList->setCellRender<BcGetStageCell>();
        selectSpirit_btnEquip->onClick = {this, &BasePanel::close};
    }

    Ref<ItemProxy> icon_;
};

// The clears that are left come with the secretaries.
void GetStageView::refresh() { SecrCGMessage::CG_SECR_DATA_LIST(); }

void GetStageView::opened()
{
    // Listens before drawing; the first drawing uses what the store already holds.
    hear(NotificationConst::SAVE_SECR_DATA_COMPLETE, {&panel(), &GetStagePanel::setData});
    panel().setData();
}
