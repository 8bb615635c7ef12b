#pragma once
#include "features/growth/upgrades.h"
#include "layouts/upgrade_pages.h"

// The equipment page of the detail screen: each piece is upgraded for gold or, when the server offers it, evolved.
class CharEquipmentPanel : public UpgradePage<CharEquipmentBasePanel> {
public:
    void bagChanged();

private:
    void configUI() override;
};
