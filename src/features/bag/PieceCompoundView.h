#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/bag/ItemGrid.h"

class PieceCompoundPanel : public ItemGridPanel<PieceCompoundBasePanel, NotificationConst::SELECT_PIECE_ITEM> {
public:
    void showTab();     // with what can be compounded first
    void bagChanged();  // in the bag's order

private:
    void configUI() override;
    std::vector<ItemInfoData> piecesOfTab() const;
    void compound();
};

// The fragments and reels of the bag. Enough of one open the crafting tree on what they make.
class PieceCompoundView : public PanelScreen<PieceCompoundPanel> {
    void opened() override;
    void closing() override { panel().grid->dropFrame(); }
};
