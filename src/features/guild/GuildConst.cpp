/*
 * Turns role and join rule numbers into language texts; the ids don't follow the enum's order, so
 * ELDER, which is 1, takes lang_57 and LEADER lang_56.
 */
#include "features/guild/GuildConst.h"

#include "core/res/lang.h"

std::string GuildConst::getRoleName(int32_t role)
{
    switch (role) {
    case MEMBER: return getLang("lang_55");
    case ELDER: return getLang("lang_57");
    case LEADER: return getLang("lang_56");
    default: return "";
    }
}

std::string GuildConst::getGuildTypeDesc(int32_t guildType)
{
    switch (guildType) {
    case FREE: return getLang("lang_58");
    case BY_APPLICATION: return getLang("lang_59");
    case CLOSED: return getLang("lang_60");
    default: return "";
    }
}
