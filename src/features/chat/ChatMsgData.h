#pragma once
#include "features/guild/MemberInfoData.h"

namespace ChatConst {
inline constexpr int32_t CHANNEL_WORLD = 1, CHANNEL_GUILD = 2, CHANNEL_PRIVATE = 3;
inline constexpr size_t MAX_LINES = 50;                                      // kept of each channel
inline constexpr const char* CHANNEL_LANG[] = {"", "世界", "公会", "私聊"};  // by channel
constexpr bool isChannel(int32_t channel) { return channel >= CHANNEL_WORLD && channel <= CHANNEL_PRIVATE; }
}  // namespace ChatConst

// One line of chat with who said it; or only somebody to talk to.
struct ChatMsgData {
    ChatMsgData() = default;
    explicit ChatMsgData(const MemberInfoData& member)
        : id(member.uuid), icon(member.icon), border(member.border), level(member.level), name(member.name),
          nameTitle(member.name)
    {}

    int32_t channel = 0;
    Long id;
    std::string icon, border;
    int32_t level = 0;
    std::string name;
    std::string nameTitle;  // what stands above the line
    std::string guild, content;
    Long sendTime;  // ms
    Long otherID;   // to whom a private line went
    std::string otherName;
};

inline constexpr auto chatLineLayout = [](auto& wire, auto& line) {
    wire(line.channel, line.otherID, line.otherName, line.id, line.icon, line.border, line.level, line.name, line.guild,
         line.content, line.sendTime);
};
