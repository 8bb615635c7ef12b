/*
 * Routes what companies say to those who may hear it, and lets scripted lines be spoken on a
 * timer. The constructor binds the requests. A message passes hear, then publish or whisper, and
 * deliver sends it to one listener, unless they are offline or have blocked the speaker. Scripted
 * lines come from everySecond, or as a short past from enter, and go through say. What a company
 * has blocked, sent and heard is kept in its Chatter state, while the rules and lines are read
 * once from the world file.
 */
#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "devkit/server/Feature.h"
#include "engine/base/text16.h"
#include "features/chat/ChatMsgData.h"

namespace {

// The three channels and the blacklist, and rivals who say their lines in turn. They throw no dice, and only who has opened
// the chat gets more than the world's lines: so scripts of other features play the same with and without them.
class Chat : public Feature {
public:
    Chat(DevServer& server, const Element& world) : Feature(server)
    {
        READ(world, rules_, freeSends, diamonds, maxLength, seconds, recent, reply, broadcast);
        for (const Element& from : world.children("line")) {
            Line& line = lines_.emplace_back();
            READ(from, line, channel, text);
            // Only these two channels name their rival in the file. A guild's line keeps a null
            // speaker, and say finds one for each listener.
            if (line.channel == ChatConst::CHANNEL_WORLD || line.channel == ChatConst::CHANNEL_PRIVATE)
                line.speaker = &server.rival(from, from.text("rival"));
        }
        nextLineAt_ = server.now() + rules_.seconds * 1000;

        on(CG_CHAT_PANEL, [this](Company& company) { enter(company); });
        on(CG_CHAT_MESSAGE,
           [this](Company& company, int32_t channel, std::string text, Long otherId) { hear(company, channel, text, otherId); });
        on(CG_CHAT_BLACK, [&server](Company& company, Long id) {
            const Company* other = server.find(id);
            // Only ids that were found may enter the set, because tellBlacklist looks each one up
            // again and uses the result without a test.
            require(other && other != &company, "不能屏蔽这家公司");
            company.state<Chatter>().blocked.insert(id);
            company.toast("已加入黑名单，可以在系统设置中解除");
        });
        on(CG_CHAT_BLACK_REMOVE, [this](Company& company, Long id) {
            company.state<Chatter>().blocked.erase(id);
            tellBlacklist(company);
        });
        on(CG_CHAT_BLACK_LIST, [this](Company& company) { tellBlacklist(company); });

        command("say", "ACCOUNT CHANNEL TEXT (1 the world, 2 the guild, 3 in private)",
                [&server](Company& company, Words& words) {
                    const Company* speaker = server.find(words.word());
                    require(speaker, "没有这家公司");
                    // Taken before the call below, since C++ does not fix the order in which
                    // arguments are evaluated and the words must be read in turn.
                    const int32_t channel = words.number();
                    deliver(company, lineOf(*speaker, channel, words.rest(), company));
                });
        command("broadcast", "[HTML] (without one, a notice with a link)",
                [this](Company& company, Words& words) { company.broadcast(words.more() ? words.rest() : rules_.broadcast); });
    }

    void found(Company& company, const Element& start) override
    {
        for (const std::string& key : start.words("blocked"))
            company.state<Chatter>().blocked.insert(server.rival(start, key).id);
    }

    // With this set empty, the next enter plays the opening lines again. The blacklist and
    // hasEntered outlast the login.
    void login(Company& company) override { company.state<Chatter>().heard.clear(); }

    void newDay(Company& company) override
    {
        // The exchange resets the count and returns the old one, so a company that sent nothing
        // gets no message about an unchanged number.
        if (std::exchange(company.state<Chatter>().sentToday, 0) > 0) tellFreeSends(company);
    }

    void everySecond() override
    {
        // The empty test also guards the remainder below against a division by zero.
        if (lines_.empty() || server.now() < nextLineAt_) return;
        // Counted from now and not from the missed time, so a long pause is followed by one line
        // and not by a burst.
        nextLineAt_ = server.now() + rules_.seconds * 1000;
        // Starts behind the lines that enter shows as already said, then goes round: with 5 lines
        // and recent 3, the places are 3, 4, 0, 1, 2.
        const Line& line = lines_[(size_t(rules_.recent) + said_++) % lines_.size()];
        for (Company& company : server.companies) {
            const bool isHeard = line.channel == ChatConst::CHANNEL_WORLD || company.state<Chatter>().hasEntered;
            if (company.online() && isHeard) say(company, line);
        }
    }

private:
    struct Chatter {
        std::set<Long> blocked;
        int32_t sentToday = 0;
        bool hasEntered = false;
        std::set<int32_t> heard;  // the channels, since the login
    };
    struct Line {
        int32_t channel = ChatConst::CHANNEL_WORLD;  // 0 is a broadcast
        std::string text;
        const Company* speaker = nullptr;
    };

    static ChatMsgData lineOf(const Company& speaker, int32_t channel, const std::string& text, const Company& to,
                              int64_t ago = 0)
    {
        ChatMsgData line(
            {.uuid = speaker.id, .icon = speaker.icon, .border = speaker.border, .level = speaker.level, .name = speaker.name});
        line.channel = channel;
        line.guild = speaker.guildName;
        line.content = text;
        line.sendTime = Long(uint64_t(DevServer::now() - ago));
        // The listener is named in private lines alone; for the other channels `to` has no effect.
        if (channel != ChatConst::CHANNEL_PRIVATE) return line;
        line.otherID = to.id;
        line.otherName = to.name;
        return line;
    }

    static void deliver(Company& company, const ChatMsgData& line)
    {
        // A dropped line is not marked as heard, and the speaker learns nothing of it.
        if (!company.online() || company.state<Chatter>().blocked.contains(line.id)) return;
        company.state<Chatter>().heard.insert(line.channel);
        company.tell(GC_CHAT_MESSAGE, with(line, chatLineLayout));
    }

    static bool areFellows(const Company& one, const Company& other)
    {
        // Without the test for an empty name, two companies that have no guild would count as
        // fellows.
        return !one.guildName.empty() && one.guildName == other.guildName;
    }

    // A guild's line is said by a rival of the listener's guild, if it has one.
    void say(Company& listener, const Line& line, int64_t ago = 0)
    {
        // A broadcast bypasses deliver, so neither the blacklist nor the heard channels play a
        // part, and the caller must see to it that the listener is online.
        if (line.channel == 0) return listener.broadcast(line.text);
        const Company* speaker = line.speaker;
        for (const Company& other : server.companies)
            if (!speaker && other.rival && areFellows(other, listener)) speaker = &other;
        // Where no speaker was found, as for a listener without a guild, the line is skipped
        // silently.
        if (speaker) deliver(listener, lineOf(*speaker, line.channel, line.text, listener, ago));
    }

    // So that the box is not empty, the first lines were said a while ago. They come too late where others have been heard since.
    void enter(Company& company)
    {
        company.state<Chatter>().hasEntered = true;
        tellFreeSends(company);
        // A copy on purpose: deliver adds to the set during the loop, and with a reference the
        // first line of a channel would hold back the others of that channel.
        const std::set<int32_t> heard = company.state<Chatter>().heard;
        const size_t recent = std::min(size_t(rules_.recent), lines_.size());
        // The oldest comes first. With 3 lines and 20 seconds between them, they are dated 60, 40
        // and 20 seconds back.
        for (size_t i = 0; i < recent; ++i)
            if (!heard.contains(lines_[i].channel)) say(company, lines_[i], int64_t(recent - i) * rules_.seconds * 1000);
    }

    void hear(Company& company, int32_t channel, const std::string& text, Long otherId)
    {
        require(ChatConst::isChannel(channel) && !text.empty(), "这条消息发不出去");
        require(engine::text16::length(text) <= size_t(rules_.maxLength), fmt::format("一次最多说{}个字", rules_.maxLength));
        // Private and guild messages leave before the count below, so they use up no free sends
        // and cost no diamonds.
        if (channel == ChatConst::CHANNEL_PRIVATE) return whisper(company, text, server.find(otherId));
        if (channel == ChatConst::CHANNEL_GUILD) {
            require(!company.guildName.empty(), "您还没有加入公会");
            return publish(company, channel, text);
        }
        if (company.state<Chatter>().sentToday < rules_.freeSends) {
            // Counted only while below the limit, so the number told by tellFreeSends does not
            // sink under zero: of 5 free sends, 2 used leave 3.
            ++company.state<Chatter>().sentToday;
            tellFreeSends(company);
            return publish(company, channel, text);
        }
        // The answer comes after this call has returned, so the text is captured by value. A paid
        // message leaves sentToday as it is.
        company.ask(fmt::format("今天的免费次数已用完，花费{}钻石发言吗？", rules_.diamonds), [this, &company, channel, text] {
            company.take({diamonds(rules_.diamonds)});
            publish(company, channel, text);
        });
    }

    void publish(Company& speaker, int32_t channel, const std::string& text)
    {
        // The speaker is one of the companies looped over below, and so sees their own line come
        // back through deliver.
        speaker.did("chat");
        for (Company& listener : server.companies)
            if (channel == ChatConst::CHANNEL_WORLD || areFellows(speaker, listener))
                deliver(listener, lineOf(speaker, channel, text, listener));
    }

    void whisper(Company& speaker, const std::string& text, Company* other)
    {
        require(other && other != &speaker, "请先选择私聊对象");
        // A rival may be addressed without being online, because the server answers in its place
        // with the fixed reply.
        require(other->rival || other->online(), "对方不在线");
        speaker.did("chat");
        const ChatMsgData line = lineOf(speaker, ChatConst::CHANNEL_PRIVATE, text, *other);
        // The speaker gets their own line even if the other has blocked them. The reply of a rival
        // whom the speaker has blocked is dropped in deliver.
        deliver(speaker, line);
        deliver(*other, line);
        if (other->rival) deliver(speaker, lineOf(*other, ChatConst::CHANNEL_PRIVATE, rules_.reply, speaker));
    }

    void tellFreeSends(Company& company) { company.tell(GC_CHAT_PANEL, rules_.freeSends - company.state<Chatter>().sentToday); }

    void tellBlacklist(Company& company)
    {
        std::vector<CompanyInfoData> blocked;
        for (Long id : company.state<Chatter>().blocked) blocked.push_back(server.find(id)->card({}));
        company.tell(GC_CHAT_BLACK_LIST, with(blocked, contactLayout));
    }

    struct {
        int32_t freeSends = 0, diamonds = 0, maxLength = 0, seconds = 0, recent = 0;
        std::string reply, broadcast;
    } rules_;
    std::vector<Line> lines_;
    size_t said_ = 0;
    int64_t nextLineAt_ = 0;
};
FEATURE(Chat, "chat")

}  // namespace
