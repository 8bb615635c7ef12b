#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/luckydraw/BonusInfoData.h"

// Reveals the prizes of a draw one after the other. A secretary is presented by her own screen before she takes her place.
class LuckydrawResultView : public PanelScreen<class LuckydrawResultPanel> {
public:
    void setData(DrawResult result);  // after show(); ends a reveal that is under way

private:
    void request() override;
    void refresh() override {}  // what was drawn stays so
    void closing() override;

    void showGiveRewardsEffect();
    bool present(int32_t entry);  // false for a prize that needs no introduction
    void goOnShowGiveSecrEffect();
    void flyIn();
    const SecrInfoData* secretaryAt(int32_t entry) const;
    const ItemInfoData* itemAt(int32_t entry) const;

    DrawResult result_;
    size_t index_ = 0;  // in the order of the prizes
    bool isPresenting_ = false;
};
