/*
 * A popup for a list of rewards; an empty vipLine hides the line about VIP.
 */
#pragma once
#include "core/ui/panels/BasePanel.h"
#include "layouts/get_bones.h"
#include "model/items.h"

class GetBonesPanel : public PromptPanel<GetBonesBasePanel> {
public:
    void setData(const std::vector<RewardSimpleInfoData>& rewards, const std::string& vipLine);

private:
    void configUI() override;
};
