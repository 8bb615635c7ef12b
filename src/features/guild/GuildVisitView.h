#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/guild/records.h"
#include "layouts/guild_visit.h"

// One way to visit: its price, and the stamina that it gives.
class GuildVisitProxy : public VisitOptionBaseProxy {
public:
    using VisitOptionBaseProxy::VisitOptionBaseProxy;
    void setData(int32_t index, const RewardSimpleInfoData& option, const MemberInfoData& member);
};

class GuildVisitPanel : public DialogPanel<GuildVisitBasePanel> {
public:
    void setData(const MemberInfoData& member, const std::vector<RewardSimpleInfoData>& options);
};

// A visit to one member. The request names nobody, so the screen remembers whom it is for.
class GuildVisitView : public PanelScreen<GuildVisitPanel> {
public:
    void toggle(const MemberInfoData& member);  // asks, unless it is open
    void show() override {}                     // without a member there is nothing to show

private:
    void request() override;
    void onShowPanel(const Notification& note);
    void closing() override { member_ = {}; }

    MemberInfoData member_;
};
