/*
 * Decides whether a member is the player or can be visited, and writes a member's data into a
 * card.
 */
#include "features/guild/members.h"

#include "core/mvc/registry.h"
#include "features/player/HumanController.h"
#include "layouts/member_parts.h"

bool isPlayer(const MemberInfoData& member) { return member.uuid == Controller::human().id(); }

// The level must be strictly higher: a player of level 20 can visit level 21 but not level 20.
bool canBeVisited(const MemberInfoData& member) { return member.level > Controller::human().level() && !isPlayer(member); }

void showMemberCard(const Ref<Group>& card, const MemberInfoData& member)
{
    const auto parts = make<MemberCardBaseProxy>(card);
    make<SecretaryHeadProxy>(parts->faceGroup)->setData(member);
    parts->memberName->text(member.name);
    parts->memberLv->text(URLConst::getLevStr(member.level));
    // A card without a memberJob text shows no role.
    if (parts->memberJob) parts->memberJob->text(GuildConst::getRoleName(member.role));
}
