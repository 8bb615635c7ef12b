/*
 * Lists the junk stacks with their proceeds and, on the button, asks the server to sell. The
 * totals are worked out here for display and are not sent.
 */
#include "features/shop/ShopSalesView.h"

#include "core/mvc/registry.h"
#include "core/ui/panels/stretch.h"
#include "features/shop/ShopMessage.h"
#include "model/CurrencyConst.h"
#include "widgets/ItemProxy.h"

DEFINE_SCREEN(shopSalesView, ShopSalesView)

namespace {

// Four and a half rows of 96 come to 432; the half row hints that the list goes on.
constexpr double JUNK_ROW_PITCH = 96, JUNK_ROWS_SEEN = 4.5;

class BcSalesCell : public BcSalesBaseCell {
    void fill(const Value& row) override
    {
        const ItemInfoData& item = row.as<ItemInfoData>();
        make<ItemProxy>(bcItem)->setData(row);
        itemNamenum->text(item.name + "*" + std::to_string(item.ownCnt));
    }
};

// Adds up the stacks sold for one currency, so setData calls it once for each currency shown. A
// sum of zero hides both the icon and the amount.
void showProceeds(const std::vector<Value>& stacks, int32_t currency, SkinImage& icon, Text& amount)
{
    double sum = 0;
    for (const Value& stack : stacks) {
        const ItemInfoData& item = stack.as<ItemInfoData>();
        // The product is taken in double, as 100000 pieces at 50000 make 5000000000, beyond
        // int32_t.
        if (item.sellPriceType == currency) sum += double(item.sellPrice) * item.ownCnt;
    }
    icon.visible(sum != 0);
    amount.visible(sum != 0);
    amount.text(toText(sum));
}

}  // namespace

void ShopSalesPanel::configUI()
{
    salesItem_saleList->setCellRender<BcSalesCell>();
    salesItem_btnSales->onClick = [this] {
        ShopCGMessage::CG_SHOP_ITEM_SELL_AUTO();
        close();
    };
}

void ShopSalesPanel::setData(const std::vector<Value>& salesList)
{
    showProceeds(salesList, CurrencyConst::COIN, *salesItem_goldIcon, *salesItem_salesGold);
    showProceeds(salesList, CurrencyConst::PRIZE_YUANBAO, *salesItem_diamondIcon, *salesItem_salesDiamond);
    salesItem_saleList->showFromTop(salesList);
    stretchToRows(*this, *salesItem_saleList, JUNK_ROW_PITCH, JUNK_ROWS_SEEN);
}
