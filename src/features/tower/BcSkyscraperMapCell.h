#pragma once
#include "core/figure/SkeletonSprite.h"
#include "features/pve/PveStageInfoData.h"
#include "layouts/skyscraper_map.h"

// The whole tower, the only row of its list. Its data is the vector of the floors' PveStageInfoData, from the lowest.
class BcSkyscraperMapCell : public BcSkyscraperMapBaseCell {
public:
    static constexpr int32_t NUM = 15, CELL_MAX_HEIGTH = 2048;

    void stopArrowEffect();

private:
    struct Floor {
        Ref<ImageButton> button, closedChest, openChest;
        Ref<Text> number;
        PveStageInfoData stage;
    };

    void configUI() override;
    void fill(const Value& row) override;
    void show(const Floor& floor);
    void pointAt(const Component& target);

    std::array<Floor, NUM> floors_;
    Ref<SkeletonSprite> arrow_, glow_;
};
