#pragma once
#include <map>

#include "layouts/compound.h"
#include "model/items.h"

// How much of each ingredient is left for its slot, when a recipe names one item in several.
class Reckoning {
public:
    int32_t available(const ItemInfoData& ingredient);

private:
    std::map<int32_t, int32_t> needed_;  // by each item's first slot
};

class CompoundPanel : public DialogPanel<CompoundBasePanel> {
public:
    void setData(int32_t moneyCnt, const std::vector<ItemInfoData>& chain, const std::vector<ItemInfoData>& items);

    Callback<void(size_t place)> onPlace;            // a tap on that item of the chain
    Callback<void(size_t ingredient)> onIngredient;  // and on that one of the items

private:
    void configUI() override;
    void setItemIconList(const std::vector<ItemInfoData>& chain);
    void setItems(const std::vector<ItemInfoData>& items);
    void showSources(const ItemInfoData& item);

    std::vector<Ref<Group>> crumbs_;
    std::vector<Ref<Group>> oddSlots_, evenSlots_;  // in the order of the ingredients: from the middle outwards
    size_t firstCrumb_ = 0;                         // its place in the chain
};
