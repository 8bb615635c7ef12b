#include "features/tips/TipsSkyBoxView.h"

#include "core/mvc/registry.h"
#include "features/pve/PveStageInfoData.h"
#include "layouts/tips_skyBox.h"

DEFINE_SCREEN(tipsSkyBoxView, TipsSkyBoxView)

struct TipsSkyBoxPanel : TipsSkyBoxBasePanel {
    void configUI() override
    {
        panelType(PanelType::dialog);
        panelEffectType = PanelEffect::zoom;
    }
};

Ref<BasePanel> TipsSkyBoxView::makePanel() { return make<TipsSkyBoxPanel>(); }

void TipsSkyBoxView::setData(const PveStageInfoData& floor)
{
    cast<TipsSkyBoxPanel>(basePanel())->moneyNum->text(std::to_string(floor.moneyCnt));
}
