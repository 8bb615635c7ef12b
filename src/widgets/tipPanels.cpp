/*
 * Fills the two tip panels and makes each as high as its texts need. configUI builds the head or
 * the item cell that setData then fills, so it has to run first. Both setData methods end in
 * fitTip, which stacks the texts that are not empty and sizes the panel and its sheet.
 */
#include "widgets/tipPanels.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "features/bag/ItemController.h"
#include "features/login/LoginController.h"
#include "widgets/prices.h"

namespace {

constexpr double TIP_LINE_GAP = 8, TIP_FOOT = 26;

// Puts those of the texts that say something one below the other, and ends the tip below the last.
void fitTip(Group& tip, ScaleImage& sheet, double top, std::initializer_list<std::pair<Text*, std::string>> lines)
{
    for (const auto& [text, words] : lines) {
        text->text(words);
        if (words.empty()) continue;
        text->y(top + TIP_LINE_GAP);
        text->height(0);
        top = text->y() + std::ceil(text->textBounds().height);
    }
    // From a top of 100, two texts 20.3 high lie at 108 and 137 and end at 129 and 158, so the tip
    // is 184 high. An empty text takes neither height nor gap.
    tip.height(top + TIP_FOOT);
    sheet.height(tip.height());
}

// The index counts from 0 and the text from 1: 4 shows 5. -1 stands for no line.
std::string signInLine(int32_t index) { return index == -1 ? "" : getLang("lang_65", {index + 1}); }

ItemInfoData itemOfDrop(const PveItemInfoData& drop)
{
    return {.id = drop.id,
            .name = drop.name,
            .unlockLevel = drop.reqLevel,
            .desc = drop.desc,
            .sellPriceType = drop.sellType,
            .sellPrice = drop.sellCnt,
            .quality = drop.quality};
}

}  // namespace

void TipsCharPanel::configUI()
{
    touchable(false);
    head_ = make<SecretaryHeadProxy>(faceGroup);
}

void TipsCharPanel::setData(const Look& look, bool isBoss)
{
    head_->show({}, look);
    charName->text(look.name);
    charLevel->text(URLConst::getLevStr(look.level.value_or(0)));
    charBoss->visible(isBoss);
    fitTip(*this, *tipsBg, faceGroup->y() + faceGroup->height() + 4,
           {{charDesc.get(), look.desc}, {charGetway.get(), signInLine(Controller::login().loginBonusTouchIndex)}});
}

void TipsItemPanel::configUI()
{
    touchable(false);
    item_ = make<ItemProxy>(bcItem);
}

void TipsItemPanel::setData(const Value& record, int32_t index)
{
    const auto* drop = record.is<PveItemInfoData>();
    // One branch makes a temporary, so the whole choice is one; the reference keeps it alive until
    // the method ends.
    const ItemInfoData& item = drop ? itemOfDrop(*drop) : record.as<ItemInfoData>();
    item_->setData(record);
    itemName->text(nameInItsColour(item));
    itemOwn->text(getLang("holdNum", {Controller::item().getItemNumByID(item.id)}));
    showPrice(itemPrice, item.sellPriceType, item.sellPrice);
    // A drop passes -1 and so gets no sign-in line, whatever the index is.
    fitTip(*this, *tipsBg, bcItem->y() + bcItem->height() + 4,
           {{itemNeedlevel.get(), getLang("need_level", {item.unlockLevel})},
            {itemDesc.get(), item.desc},
            {itemGetway.get(), signInLine(drop ? -1 : index)}});
}
