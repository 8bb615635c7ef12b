#pragma once
#include "core/ui/panels/PanelView.h"
#include "model/items.h"

// How an item is made: its recipe, or the stages that drop it. The player walks down the recipes and crafts back up.
// It opens when the recipe has come.
class CompoundView : public PanelScreen<class CompoundPanel> {
public:
    int32_t id = 0;  // whose recipe is asked for next; -1 while the item that it was opened for is being crafted

    void showFor(int32_t item);
    void crafted();  // the server's word that it is done
    bool beganOnFragments() const { return beganOnFragments_; }

private:
    Ref<BasePanel> makePanel() override;
    void request() override;
    void refresh() override;
    void closing() override { chain_.clear(); }
    void clear() override;

    void onShowPanel(const Notification& note);
    void ask(int32_t item, size_t place);
    void goBackTo(size_t place);
    void goDownTo(size_t ingredient);
    void craftOrGoBack();
    void leave(bool isCrafted);

    // From the item that it was opened for to the one shown. Only an answer changes it, so it is always what the
    // screen shows, whatever is refused or asked twice.
    std::vector<ItemInfoData> chain_;
    size_t askedPlace_ = 0;  // where in the chain the next recipe belongs
    std::vector<ItemInfoData> ingredients_;
    bool beganOnFragments_ = false;  // else in the dialog of a secretary's slot
};
