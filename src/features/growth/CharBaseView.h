#pragma once
#include "core/ui/panels/PanelView.h"
#include "model/secretaries.h"

// One secretary in detail: her attributes, equipment and skills, with arrows to the others of the company. Each setter
// counts only while the store's charPanelType names its tab, and a list only while the player is at its secretary.
class CharBaseView : public PanelScreen<class CharBasePanel> {
public:
    void showState();  // opens on the attributes of the store's current secretary
    void setStateData(Long secrId);
    void setEquipData(Long secrId, const std::vector<SecrItemInfoData>& equipList, int32_t index);  // a changed row, or -1
    void setSkillData(Long secrId, const std::vector<SecrSkillInfoData>& skillList);

    bool isShowCard = true;  // or her figure
    void clear() override { isShowCard = true; }

private:
    void request() override;
    void refresh() override;
    void settled() override;
    void closing() override;
    bool takes(int32_t tab) const;
    void slotChanged(const Notification& note);

    bool isSettled_ = false;
};
