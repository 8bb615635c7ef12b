#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/bag/ItemGrid.h"

class BagPanel : public ItemGridPanel<BagBasePanel, NotificationConst::BAGITEM_CLICK> {
public:
    Value stacksOfTab() const;

private:
    void configUI() override;
    void showActions(const ItemInfoData& item);
    void use();
    void inform();
};

// All that the player owns, by tabs: to be sold, used or read about.
class BagView : public PanelScreen<BagPanel> {
    void request() override;
    void opened() override;
    void closing() override { panel().grid->dropFrame(); }
    void bagChanged();
};
