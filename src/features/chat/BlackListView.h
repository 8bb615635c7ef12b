#pragma once
#include "core/ui/panels/PanelView.h"
#include "model/units.h"

// The players whose lines the server holds back. It opens with every list that comes, asked for or not.
class BlackListView : public PanelScreen<class BlackListPanel> {
public:
    void show() override;  // only asks
    void setData(const std::vector<CompanyInfoData>& blacks);

private:
    void refresh() override { show(); }
};
