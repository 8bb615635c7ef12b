#pragma once
#include "core/res/URLConst.h"
#include "features/guild/GuildConst.h"
#include "features/guild/MemberInfoData.h"
#include "widgets/heads.h"

bool isPlayer(const MemberInfoData& member);
bool canBeVisited(const MemberInfoData& member);  // only those above the player's level

// Head, name, level and role, in a group that uses "member_card".
void showMemberCard(const Ref<Group>& card, const MemberInfoData& member);

// The same in a row whose layout uses "member_row".
template <class Layout> class MemberRow : public Layout {
protected:
    const MemberInfoData& member() const { return this->data().template as<MemberInfoData>(); }

    void fill(const Value&) override
    {
        make<SecretaryHeadProxy>(this->faceGroup)->setData(member());
        this->memberName->text(member().name);
        this->memberLv->text(URLConst::getLevStr(member().level));
        this->faceGroup_memberJob->text(GuildConst::getRoleName(member().role));
    }
};
