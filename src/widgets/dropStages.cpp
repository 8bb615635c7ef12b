/*
 * Fills two kinds of cell with a stage and makes a tap on them enter the map. Both share
 * showDropStage() and leadToMap(), and differ in the colour of the count and in where the map
 * leads back.
 */
#include "widgets/dropStages.h"

#include <fmt/format.h>

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/ui/UIConst.h"
#include "core/utils/StringUtils.h"
#include "features/pve/PveController.h"
#include "widgets/pictures.h"

namespace {

std::string clearsOf(const DescSimpleInfoData& stage, uint32_t color)
{
    // A closed stage gets a red notice in place of its count, even when it has no limit.
    if (stage.isOpen == 0) return StringUtils::getHtmlTextWidthColor(getLang("lang_104"), UIConst::COLOR_RED);
    if (stage.stageCntMax == 0) return "";
    // -1 stands for a stage the controller has no count for, and the row's own is used; a known 0
    // counts. Two clears of five give "(2/5)".
    const int32_t known = Controller::pve().getStageCntCurByStageId(stage.stageId);
    const std::string count = fmt::format("({}/{})", known == -1 ? stage.stageCntCur : known, stage.stageCntMax);
    return StringUtils::getHtmlTextWidthColor(count, color);
}

void showDropStage(auto& cell, const Value& row, uint32_t countColor)
{
    const auto* stage = row.is<DescSimpleInfoData>();
    // A row of another type leaves the cell as it was.
    if (!stage) return;
    showPicture(cell.stageImage, URLConst::getChapterBuilderN(stage->icon));
    cell.stageName->text(stage->name + clearsOf(*stage, countColor));
    const int32_t difficulty = stage->qualityOrType;
    cell.stageType->text(difficulty == PveConst::NORMAL  ? getLang("lang_17")
                         : difficulty == PveConst::ELITE ? getLang("lang_15")
                                                         : "");
}

void leadToMap(BaseCell& cell, int32_t back)
{
    // The row is read at the tap and not here, because configUI() only sets the handler and fill()
    // brings the row.
    cell.onTap([&cell, back] {
        if (const auto* stage = cell.data().is<DescSimpleInfoData>())
            Controller::pve().enterMap({stage->chapterId, stage->qualityOrType, stage->stageId}, back);
    });
}

}  // namespace

void BcGetStageCell::configUI() { leadToMap(*this, PveConst::BACK_TO_FRAGMENT); }
void BcGetStageCell::fill(const Value& row) { showDropStage(*this, row, stageTimes->color()); }

void BcGetStageSmallCell::configUI() { leadToMap(*this, PveConst::BACK_TO_CRAFTING); }
// The count is added to the name, so in the name's own colour the two look alike.
void BcGetStageSmallCell::fill(const Value& row) { showDropStage(*this, row, stageName->color()); }
