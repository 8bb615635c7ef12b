#pragma once
#include "engine/display/Tween.h"
#include "layouts/luckydraw_result.h"
#include "model/secretaries.h"

// The open chest, and the grid into which the prizes fly from it.
class LuckydrawResultPanel : public DialogPanel<LuckydrawResultBasePanel> {
public:
    void begin(size_t prizes);  // an empty grid for so many, under the title of the last draw; no buttons
    void showGiveItemEffect(const ItemInfoData& item, size_t place);
    void showGiveSecrEffect(const SecrInfoData& secretary, size_t place);
    Callback<void()> onLanded;
    void stopFlight() { flight_.stop(); }
    void showButtons(bool shown);

private:
    void configUI() override;
    Ref<Group> addCell(const std::string& layout, size_t place);
    Point placeOf(const Group& cell, size_t place) const;
    void fly(Group& cell, size_t place, bool isRare);
    void shineAt(Point middle);

    size_t rewardNum_ = 0;
    std::vector<Ref<GroupProxy>> proxies_;  // which show the tips
    engine::Tween flight_;
};
