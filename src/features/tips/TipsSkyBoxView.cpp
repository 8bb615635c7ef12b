/*
 * Shows the moneyCnt of a floor as plain digits in a dialog, written by the view itself.
 */
#include "features/tips/TipsSkyBoxView.h"

#include "core/mvc/registry.h"
#include "features/pve/PveStageInfoData.h"
#include "layouts/tips_skyBox.h"

DEFINE_SCREEN(tipsSkyBoxView, TipsSkyBoxView)

class TipsSkyBoxPanel : public DialogPanel<TipsSkyBoxBasePanel> {};

void TipsSkyBoxView::setData(const PveStageInfoData& floor) { panel().moneyNum->text(std::to_string(floor.moneyCnt)); }
