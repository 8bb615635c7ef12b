#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/item_use.h"

class ItemUsePanel : public DialogPanel<ItemUseBasePanel> {
public:
    void setData();     // from the top
    void updateData();  // the rows, anew from the server's values
    void showStack();
    bool isFirstOpen() const { return isFirstOpen_; }  // until the first news of a secretary: no level rises with an effect

private:
    void configUI() override;
    void showRows();

    bool isFirstOpen_ = true;
};

// Feeds the store's selectedItemInfo to a secretary: a piece for a tap on her row, more and more while it is held.
class ItemUseView : public PanelScreen<ItemUsePanel> {
    void request() override;
    void opened() override;
    void secretariesCame();
    void bagChanged();
};
