#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/rank/RankTypeInfoData.h"

// The leaderboards: a button for each type, whose boards are its pages. All that it shows is of the board that arrived last.
class RankingBaseView : public PanelScreen<class RankingBasePanel> {
public:
    void updateGList(const std::vector<RankTypeInfoData>& types);
    void updateRList(const RankBoard& board, const std::vector<RankTypeInfoData>& subTypes);  // the boards of its type

private:
    void refresh() override;
};
