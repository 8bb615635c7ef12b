#pragma once
#include "core/ui/controls/List.h"
#include "core/ui/panels/BasePanel.h"

// A dialog that is one list to pick from. What a pick means is its cells' business.
template <class Layout> class PickerPanel : public PromptPanel<Layout> {
public:
    template <class Row> void setData(const std::vector<Row>& rows) { list_->dataProvider(rows); }

protected:
    template <class Cell> void pickFrom(Ref<List> list)  // in configUI()
    {
        list_ = std::move(list);
        list_->setCellRender<Cell>();
    }

private:
    Ref<List> list_;
};
