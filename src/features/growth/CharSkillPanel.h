#pragma once
#include "features/growth/upgrades.h"
#include "layouts/upgrade_pages.h"

// The skill page of the detail screen. The skill points are the whole company's, and stand in the store.
class CharSkillPanel : public UpgradePage<CharSkillBasePanel> {
public:
    bool isFullSkillPoint();       // also writes their line, and adds the point whose time has come
    static void updateSkillDot();  // takes them from the server's counter

private:
    void configUI() override;
};
