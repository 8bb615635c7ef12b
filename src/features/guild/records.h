#pragma once
#include "features/guild/MemberInfoData.h"
#include "model/items.h"

// A guild as the lobby lists it.
struct GuildInfoData {
    int32_t fgid = 0;
    std::string icon, name;
    int32_t memberCnt = 0, reqCompanyLvl = 0;
};
inline Value identityOf(const GuildInfoData& guild) { return guild.fgid; }
inline constexpr auto guildLayout = [](auto& wire, auto& guild) {
    wire(guild.fgid, guild.icon, guild.name, guild.memberCnt, guild.reqCompanyLvl);
};

// The player's own guild.
struct OwnGuild {
    int32_t fgid = 0;
    std::string icon, name;
    int32_t memberCnt = 0, memberCntMax = 0;
    std::string notice;
    int32_t active = 0, maxActive = 0;           // the guild's activity
    int32_t curDayActive = 0, maxDayactive = 0;  // what the player has added to it today
    std::vector<MemberInfoData> members;
};
inline constexpr auto ownGuildLayout = [](auto& wire, auto& guild) {
    wire(guild.fgid, guild.icon, guild.name, guild.memberCnt, guild.memberCntMax, guild.notice);
    wire(guild.active, guild.maxActive, guild.curDayActive, guild.maxDayactive);
    wire.list(guild.members, memberLayout);
};

// The members, or the applicants. The counts are of the members in both cases.
struct GuildRoster {
    int32_t memberCnt = 0, memberCntMax = 0;
    std::vector<MemberInfoData> members;
};
inline constexpr auto memberRosterLayout = [](auto& wire, auto& roster) {
    wire(roster.memberCnt, roster.memberCntMax);
    wire.list(roster.members, memberLayout);
};
inline constexpr auto applicantRosterLayout = [](auto& wire, auto& roster) {
    wire(roster.memberCnt, roster.memberCntMax);
    wire.list(roster.members, applicantLayout);
};

struct GuildSettings {
    std::vector<std::string> iconList;  // to choose from
    int32_t gtype = 0;                  // GuildConst::JoinRule
    int32_t reqLvlMin = 0, reqLvlMax = 0, reqLvl = 0;
};
inline constexpr auto guildSettingsLayout = [](auto& wire, auto& settings) {
    wire(settings.iconList, settings.gtype, settings.reqLvlMin, settings.reqLvlMax, settings.reqLvl);
};

struct LogInfoData {
    std::string content;
    Long logtime;  // ms
};
inline constexpr auto guildLogLayout = [](auto& wire, auto& line) { wire(line.content, line.logtime); };

// What the player may claim for having been visited.
struct VisitBonus {
    int32_t remianCnt = 0, maxCnt = 0;
    std::vector<RewardSimpleInfoData> rewards;
};
inline constexpr auto visitBonusLayout = [](auto& wire, auto& bonus) {
    wire(bonus.remianCnt, bonus.maxCnt);
    wire.list(bonus.rewards, moneyLayout);
};
