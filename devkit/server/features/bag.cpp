/*
 * Spends a company's items at the client's request: handlers turn the ids in a message into
 * catalogue entries and pass them to the method that does the work. Selling, crafting and
 * enchanting share one order: the checks come first, then the payment is taken, and last the
 * result is given or written. A failed check therefore leaves the company as it was. The recipe
 * request takes and gives nothing and just answers.
 */
#include <algorithm>

#include "devkit/server/Feature.h"
#include "features/secr/SecrMessage.h"
#include "model/CommonConst.h"

namespace {

// What becomes of items: they are sold, made into others, or given up for an enchantment.
class Bag : public Feature {
public:
    Bag(DevServer& server, const Element&) : Feature(server)
    {
        on(CG_ITEM_SELL,
           [this](Company& company, std::string uuid, int32_t count) { sell(company, catalogue.stack(uuid), count); });
        on(CG_ITEM_COMBINE_LIST, [this](Company& company, int32_t id) { tellRecipe(company, catalogue.item(id)); });
        on(CG_ITEM_COMBINE, [this](Company& company, int32_t id) { craft(company, catalogue.item(id)); });
        on(
            CG_SECR_ENCHANT,
            [this](Company& company, Long id, int32_t slot, std::vector<EnchantMaterial> materials) {
                // A negative slot becomes a huge size_t here, so the bounds check in enchant()
                // refuses it too.
                enchant(company, company.secretary(id), size_t(slot), materials);
            },
            enchantMaterialLayout);
    }

private:
    static void sell(Company& company, const Item& item, int32_t count)
    {
        require(item.canSell, "这件物品不能出售");
        if (count == 0) return;
        company.take({pieces(item.id, count)});
        // One factor is widened first, so the product is made in 64 bits: 3 pieces at 50 bring 150
        // of the item's own price type.
        company.give({{item.sellPriceType, 0, atMostAll(int64_t(count) * item.sellPrice)}});
        company.did("sell");
    }

    static void tellRecipe(Company& company, const Item& item)
    {
        std::vector<ItemInfoData> ingredients;
        for (const Good& part : item.parts) ingredients.emplace_back(company.itemRecord(part.id)).reqCnt = part.count;
        company.tell(GC_ITEM_COMBINE_LIST, item.cost, with(std::vector{company.itemRecord(item.id)}, itemLayout),
                     with(ingredients, itemLayout));
    }

    static void craft(Company& company, const Item& item)
    {
        require(!item.parts.empty(), "这件物品不能合成");
        Goods price = item.parts;
        // The coins join the parts, so a single take() asks for the whole price.
        price.push_back(coins(item.cost));
        company.take(price);
        company.give({pieces(item.id, 1)});
        company.did("craft");
        company.toast("合成成功：" + item.name);
        company.tell(GC_REF_MESSAGE, CommonConst::ITEM_COMBINE_RESULT, 1, 1, Long());
    }

    // Progress beyond the last level is paid for and lost, as the client's price says.
    void enchant(Company& company, Secretary& her, size_t slot, const std::vector<EnchantMaterial>& materials) const
    {
        require(slot < her.slots.size() && her.slots[slot].worn, "这个位置还没有物品");
        const int32_t quality = company.secretaryRecord(her).items[slot].quality;
        const auto rule = std::ranges::find(catalogue.enchants, quality, &LoginEnchantInfoData::quality);
        require(rule != catalogue.enchants.end(), "这件物品不能强化");
        const int32_t most = rule->value0 + rule->value1 + rule->value2 + rule->value3 + rule->value4;
        // A reference into the secretary, so the assignment below take() is what stores the
        // progress.
        int32_t& progress = her.slots[slot].enchantment;
        require(progress < most, "已经达到最高强化等级");

        Goods price;
        int64_t added = 0;
        for (const auto& [uuid, count] : materials) {
            const Item& material = catalogue.stack(uuid);
            require(material.enhValuePer > 0 && count > 0, "这不是强化材料");
            price.push_back(pieces(material.id, count));
            added = atMostAll(added + int64_t(count) * material.enhValuePer);
        }
        // Also refuses an empty list, which passes the loop without a check.
        require(added > 0, "请先选择强化材料");
        price.push_back(coins(atMostAll(added * rule->cost)));
        company.take(price);
        // With a top of 150, progress 140 and 30 added end at 150, though coins were charged for
        // all 30.
        progress = int32_t(std::min<int64_t>(progress + added, most));
        company.did("enchant");
        company.tell(GC_SECR_ENCHANT, her.id, int32_t(slot), progress, company.secretaryRecord(her).items[slot].desc);
    }
};
FEATURE(Bag, "bag")

}  // namespace
