#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/guild/MemberInfoData.h"
#include "layouts/member_cards.h"

// The three dialogs that show one company. Their buttons only send: what is allowed is the server's to say.

template <class Panel> class MemberCardScreen : public PanelScreen<Panel> {
public:
    void showFor(const MemberInfoData& member)
    {
        this->panel().setData(member);
        this->show();
    }
};

// Another member, to visit or to talk to.
class GuildMainInfoPanel : public DialogPanel<GuildMainInfoBasePanel> {
public:
    void setData(const MemberInfoData& member);

private:
    void configUI() override;
    void talk();

    std::optional<MemberInfoData> member_;
};
class GuildMainInfoView : public MemberCardScreen<GuildMainInfoPanel> {};

// An applicant, to accept or to refuse.
class GuildApplyInfoPanel : public DialogPanel<GuildApplyInfoBasePanel> {
public:
    void setData(const MemberInfoData& applicant);

private:
    void configUI() override;
    void decide(int32_t decision);

    Long uuid_;
};
class GuildApplyInfoView : public MemberCardScreen<GuildApplyInfoPanel> {};

// A member, to promote or to expel.
class GuildMemberInfoPanel : public DialogPanel<GuildMemberInfoBasePanel> {
public:
    void setData(const MemberInfoData& member);

private:
    void configUI() override;

    Long uuid_;
};
class GuildMemberInfoView : public MemberCardScreen<GuildMemberInfoPanel> {};
