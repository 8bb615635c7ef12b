#pragma once
#include "layouts/rank_items.h"
#include "widgets/ItemProxy.h"
#include "widgets/parts.h"

// The six items that a rank asks for, in a group of rank_items.xml.
class RankItems : public RankItemsBaseProxy {
public:
    using RankItemsBaseProxy::RankItemsBaseProxy;

    void init() override
    {
        RankItemsBaseProxy::init();
        for (const Ref<Group>& place : {rankItem1, rankItem2, rankItem3, rankItem4, rankItem5, rankItem6})
            places.push_back(make<ItemProxy>(place));
    }
    template <class Items> void setData(const Items& items) { showEach(places, items); }

    std::vector<Ref<ItemProxy>> places;
};
