/*
 * Runs the guilds of the development server: founding, joining, leaving, ranks, notices, activity
 * and paid visits between members. The constructor loads rules and guilds from the world file,
 * then ties requests and commands to the methods below. Membership is the company's fgid, while
 * rank, activity and visit counts sit in a Standing kept with the company, and guilds_ holds what
 * belongs to the guild itself. Requests pass through guildOf, runBy, ledBy or colleague, which
 * refuse the wrong caller before anything changes. Admission ends in admit and departure in
 * release, so the two must undo each other's membership fields.
 */
#include <fmt/format.h>

#include <algorithm>

#include "devkit/server/Feature.h"
#include "devkit/server/features/mail.h"
#include "features/guild/GuildConst.h"
#include "features/guild/records.h"
#include "model/NewEventConst.h"

namespace {

// Who is in which guild is `fgid` of each company, and nowhere else.
class Guilds : public Feature {
public:
    Guilds(DevServer& server, const Element& world) : Feature(server)
    {
        READ(world.child("rules"), rules_, icons, price, letters, places, minLevel, maxLevel, maxActive, maxDayActive, patience);
        READ(world.child("visits"), visits_, made, received);
        thanks_ = catalogue.good(world.child("visits").text("thanks"));
        for (Element from : world.child("visits").children("option"))
            options_.push_back({catalogue.goods(from, "price"), from.number("stamina")});
        for (Element from : world.children("guild")) read(from);
        answerOutsiders();
        answerMembers();
        answerOfficers();
        addCommands();
    }

    // Puts a company into the guild that its start data names; without that entry it stays
    // outside. The "visited" number fills both counters, so a start with 2 has two thanks to
    // collect and two visits fewer to receive today.
    void found(Company& company, const Element& start) override
    {
        if (!start.has("guild")) return;
        if (!guilds_.contains(start.number("guild"))) start.fail("there is no such guild");
        place(company, guilds_.at(start.number("guild")), start);
        standing(company).unclaimed = standing(company).received = start.number("visited", 0);
        // Lights up for elders and leaders while somebody waits, matching what apply does for
        // applications that come in later.
        company.dots[NewEventConst::GUILD_APPLY] =
            standing(company).role != GuildConst::MEMBER && !guildOf(company).applications.empty();
    }

    // Clears the daily allowances. Thanks not yet collected, weekly activity and the stamina mark
    // outlive the day.
    void newDay(Company& company) override
    {
        Standing& own = standing(company);
        own.activeToday = own.received = 0;
        own.visited.clear();
    }

    // Stamina that a member has spent becomes activity.
    void settle(Company& company) override
    {
        Standing& own = standing(company);
        own.lastSeen = server.now();
        // The mark moves up to the full amount spent before the cap and before the check for a
        // guild. Stamina spent outside a guild is therefore never credited after joining, and
        // anything above the daily cap is lost. With a cap of 100, 95 already gained and spending
        // up from 30 to 50, min(20, 5) gives 5 and the other 15 are not carried over.
        const int32_t spent = company.deeds["stamina"];
        const int32_t gain = std::min(spent - std::exchange(own.staminaCounted, spent), rules_.maxDayActive - own.activeToday);
        if (company.fgid == 0) return;
        own.activeToday += gain;
        own.weekactive += gain;
        guildOf(company).active = std::min(guildOf(company).active + gain, rules_.maxActive);
    }

    // A rival who leads a guild takes whoever has waited long enough.
    void everySecond() override
    {
        for (auto& [fgid, guild] : guilds_) {
            // Walks a copy, because accept ends in admit, which erases from the very list being
            // looped over. Somebody who applied to several guilds is gone from the later lists by
            // the time those are copied.
            for (const auto& [applicant, since] : std::vector(guild.applications)) {
                // Room is checked again for each applicant, as every acceptance uses up a place.
                // Rivals who apply are passed over and stay listed until an officer decides.
                if (applicant->rival || server.now() - since < rules_.patience || !hasRoom(guild)) continue;
                // The first of membersOf has the highest rank. Guilds led by a player are left to
                // their officers.
                if (membersOf(guild).front()->rival) accept(*applicant, guild);
            }
        }
    }

private:
    // Points at the company itself, which must therefore keep its address for as long as the
    // application waits.
    struct Application {
        Company* applicant;
        int64_t since;
    };
    // Extends the record sent to clients with what stays on the server. The inherited memberCnt is
    // not kept up to date here; listed fills it in on a copy.
    struct Guild : GuildInfoData {
        std::string notice;
        int32_t rule = GuildConst::FREE, active = 0;
        std::vector<Application> applications;
        std::vector<LogInfoData> log;  // the newest first
    };
    // Belongs to the company and not to the guild, so it outlasts membership: release resets rank
    // and weekly activity, but someone who changes guilds keeps today's activity and visits, and
    // with them the daily limits.
    struct Standing {
        int32_t role = GuildConst::MEMBER;
        int64_t lastSeen = 0;
        int32_t activeToday = 0, weekactive = 0, staminaCounted = 0;
        std::vector<Long> visited;            // today
        int32_t received = 0, unclaimed = 0;  // visits: today, and those whose thanks are still to be taken
    };
    // An empty price means that the visit is free.
    struct Option {
        Goods price;
        int32_t stamina;
    };

    // The world file.

    void read(const Element& from)
    {
        // The attributes are read before the members are placed, since place copies the guild's
        // name into each company.
        Guild& guild = guilds_[from.number("id")];
        guild.fgid = from.number("id");
        READ(from, guild, icon, name, reqCompanyLvl, notice, rule, active);
        for (Element member : from.children("member")) place(rival(member), guild, member);
        for (Element applicant : from.children("applicant")) guild.applications.push_back({&rival(applicant), timeOf(applicant)});
        for (Element line : from.children("log")) guild.log.push_back({line.text("text"), Long(uint64_t(timeOf(line)))});
    }

    Company& rival(const Element& from) { return server.rival(from, from.text("key")); }

    // Times are in milliseconds: 1.5 hours ago is 5,400,000 before now, and an element without
    // hoursAgo counts as now.
    int64_t timeOf(const Element& from) const { return server.now() - int64_t(from.real("hoursAgo", 0) * 3'600'000); }

    // The quiet counterpart of admit for companies that belong to a guild from the outset: it
    // writes no log line, counts no deed and leaves applications alone.
    void place(Company& company, const Guild& guild, const Element& from)
    {
        company.fgid = guild.fgid;
        company.guildName = guild.name;
        READ(from, standing(company), role, weekactive);
        standing(company).lastSeen = timeOf(from);
    }

    // The requests.

    void answerOutsiders()
    {
        on(CG_GUILD_ENTER, [this](Company& company) {
            // Opening the page settles the news of being accepted or expelled. The dot for waiting
            // applications is left as it is.
            company.dots[NewEventConst::GUILD_JOIN] = company.dots[NewEventConst::GUILD_KICK] = false;
            showHome(company);
        });
        on(CG_GUILD_FIND, [this](Company& company, int32_t fgid) {
            // An id that matches nothing is answered with an empty list and not with a refusal.
            std::vector<GuildInfoData> found;
            if (guilds_.contains(fgid)) found.push_back(listed(guilds_.at(fgid)));
            company.tell(GC_GUILD_FIND, with(found, guildLayout));
        });
        on(CG_GUILD_CREATE_VIEW, [this](Company& company) { company.tell(GC_GUILD_CREATE_VIEW, rules_.icons, rules_.price); });
        on(CG_GUILD_CREATE, [this](Company& company, std::string name, std::string icon) { create(company, name, icon); });
        on(CG_GUILD_JOIN, [this](Company& company, int32_t fgid) { join(company, fgid); });
    }

    void answerMembers()
    {
        on(CG_GUILD_EXIT, [this](Company& company) { leave(company); });
        on(CG_GUILD_LOG, [this](Company& company) { company.tell(GC_GUILD_LOG, with(guildOf(company).log, guildLogLayout)); });
        on(CG_GUILD_VISIT_VIEW, [this](Company& company) { showVisitOptions(company); });
        on(CG_GUILD_VISIT,
           [this](Company& company, Long uuid, int32_t option) { visit(company, colleague(company, uuid), option); });
        on(CG_GUILD_VISIT_REWARD_VIEW, [this](Company& company) {
            // The first number is how many more visits can bring thanks today, the second the
            // daily limit: with a limit of 5 and 2 received, it says 3 of 5.
            VisitBonus bonus{visits_.received - standing(company).received, visits_.received};
            if (standing(company).unclaimed > 0) bonus.rewards = catalogue.rewards({thanksFor(standing(company).unclaimed)});
            company.tell(GC_GUILD_VISIT_REWARD_VIEW, with(bonus, visitBonusLayout));
        });
        on(CG_GUILD_VISIT_REWARD, [this](Company& company) {
            require(standing(company).unclaimed > 0, "还没有可以领取的谢礼");
            // The count drops to zero while the reward is worked out, so a repeated request meets
            // the check above and is refused.
            company.reward({thanksFor(std::exchange(standing(company).unclaimed, 0))});
        });
    }

    void answerOfficers()
    {
        on(CG_GUILD_JOIN_VIEW, [this](Company& company) { showApplicants(company); });
        on(CG_GUILD_JOIN_STATE, [this](Company& company, Long uuid, int32_t decision) { decide(company, uuid, decision); });
        on(CG_GUILD_MEMBER_MANAGER,
           [this](Company& company) { company.tell(GC_GUILD_MEMBER_MANAGER, with(roster(runBy(company)), memberRosterLayout)); });
        on(CG_GUILD_MEMBER_OPER, [this](Company& company, int32_t operation, Long uuid) {
            manage(company, colleague(company, uuid), operation);
            showHome(company);
        });
        on(CG_GUILD_NOTICE, [this](Company& company, std::string notice) {
            // runBy checks the rank before the text is replaced, so a refused request leaves the
            // old notice.
            runBy(company).notice = notice;
            note(guildOf(company), company.name + "修改了公告");
            showHome(company);
        });
        on(CG_GUILD_MAIL, [this](Company& company, std::string content) {
            // The sender is a member too and gets a copy.
            for (Company* member : membersOf(runBy(company)))
                server.feature<Mail>().send(*member, {.title = company.name + "的公会邮件", .content = content, .type = "guild"});
            company.toast("邮件已发给全体成员");
        });
        on(CG_GUILD_SETTING_DEFAULT, [this](Company& company) {
            const Guild& guild = runBy(company);
            const GuildSettings settings{rules_.icons, guild.rule, rules_.minLevel, rules_.maxLevel, guild.reqCompanyLvl};
            company.tell(GC_GUILD_SETTING, with(settings, guildSettingsLayout));
        });
        on(CG_GUILD_SETTING,
           [this](Company& company, std::string icon, int32_t rule, int32_t level) { configure(company, icon, rule, level); });
        on(CG_GUILD_FREE, [this](Company& company) {
            dismiss(company);
            // By now the leader has no guild, so this shows the list of guilds.
            showHome(company);
        });
    }

    void addCommands()
    {
        // Goes straight to apply and so skips the level, room and entry rule that join checks.
        command("guildApply", "ACCOUNT (as in @cat), who asks to join the player's guild",
                [this](Company& company, Words& words) { apply(named(words), guildOf(company)); });
        command("guildVisit", "(the player is visited)", [this](Company& company, Words&) { receiveVisit(company); });
        command("guildExpel", "(the player is expelled)", [this](Company& company, Words&) {
            // A company without a guild has the rank of a plain member and passes this check;
            // guildOf then refuses it inside expel before anything has changed.
            require(standing(company).role != GuildConst::LEADER, "nobody can expel the leader");
            expel(company);
        });
    }

    // What is shown. The guild's page and the lobby open whenever they arrive, so only who has acted gets them.

    void showHome(Company& company)
    {
        // Outsiders get the list of guilds to choose from, members the page of their own.
        if (company.fgid == 0) {
            std::vector<GuildInfoData> all;
            for (const auto& [fgid, guild] : guilds_) all.push_back(listed(guild));
            return company.tell(GC_GUILD_DATA_LIST, with(all, guildLayout));
        }
        const Guild& guild = guildOf(company);
        const GuildRoster all = roster(guild);
        // The fields are filled by position, so their order must follow OwnGuild. guild.active is
        // the sum for the guild, whereas activeToday is that of the company asking.
        const OwnGuild own{guild.fgid,          guild.icon,       guild.name,
                           all.memberCnt,       all.memberCntMax, guild.notice,
                           guild.active,        rules_.maxActive, standing(company).activeToday,
                           rules_.maxDayActive, all.members};
        company.tell(GC_GUILD_MEMBER_LIST, with(own, ownGuildLayout));
    }

    // The head count is that of the guild's members, so that the officer sees how many places are
    // left; the rows are the applicants, with the time of applying added to the usual record.
    void showApplicants(Company& officer)
    {
        const Guild& guild = runBy(officer);
        GuildRoster applicants{headCount(guild), rules_.places};
        for (const auto& [applicant, since] : guild.applications) {
            applicants.members.push_back(record(*applicant));
            applicants.members.back().applyTime = Long(uint64_t(since));
        }
        officer.tell(GC_GUILD_JOIN, with(applicants, applicantRosterLayout));
    }

    void showVisitOptions(Company& company)
    {
        std::vector<RewardSimpleInfoData> shown;
        // Rows keep the order of options_, because visit takes an index into it. Just the first
        // good of a price is shown, though visit takes the whole price.
        for (const Option& option : options_) {
            const Good price = option.price.empty() ? Good{GuildConst::FREE_VISIT, 0, 0} : option.price.front();
            shown.push_back({.type = CurrencyConst::PHY, .cnt = option.stamina, .shopType = price.type, .shopCnt = price.count});
        }
        company.tell(GC_GUILD_VISIT_VIEW, with(shown, visitPriceLayout));
    }

    // Copies the public part of the guild, dropping log, notice and applications, and counts the
    // members at that moment.
    GuildInfoData listed(const Guild& guild)
    {
        GuildInfoData shown = guild;
        shown.memberCnt = headCount(guild);
        return shown;
    }

    GuildRoster roster(const Guild& guild)
    {
        GuildRoster all{headCount(guild), rules_.places};
        for (Company* member : membersOf(guild)) all.members.push_back(record(*member));
        return all;
    }

    // Filled by position, in the order of MemberInfoData; applyTime is left for showApplicants to
    // set.
    static MemberInfoData record(Company& company)
    {
        const Standing& own = standing(company);
        return {company.id,    company.icon, company.border, company.level, company.name, own.role, Long(uint64_t(own.lastSeen)),
                own.weekactive};
    }

    // Coming and going.

    void create(Company& founder, const std::string& name, const std::string& icon)
    {
        // The checks stand before the payment and the payment before the new guild, so a refusal
        // neither costs anything nor leaves an empty guild behind.
        require(founder.fgid == 0, "您已经加入了一个公会");
        requireName(name, rules_.letters, "公会总得有个名字");
        require(std::ranges::none_of(guilds_, [&](const auto& one) { return one.second.name == name; }),
                "这个名字已经有公会在用了");
        checkIcon(icon);
        founder.take({diamonds(rules_.price)});

        // Numbers rise and are not reused after a guild is dissolved. Guilds in the world file
        // need ids outside this range, since the assignment below replaces whatever is stored
        // under the id.
        const int32_t fgid = nextId_++;
        // The inner braces fill GuildInfoData, with the lowest permitted level as the requirement;
        // the text is the notice. Rule and activity keep their defaults, so anyone may join at
        // first.
        Guild& guild = guilds_[fgid] = {{fgid, icon, name, 0, rules_.minLevel}, "欢迎加入" + name + "！"};
        admit(founder, guild, "创建了公会");
        // admit leaves the rank alone, so the founder has to be raised here before the page is
        // shown.
        standing(founder).role = GuildConst::LEADER;
        showHome(founder);
    }

    // Level and room are checked ahead of the entry rule, so a full guild takes no applications
    // through this request either. Depending on the rule, the company is then admitted at once or
    // put on the list.
    void join(Company& company, int32_t fgid)
    {
        Guild& guild = known(guilds_, fgid, "这个公会已经解散了");
        require(company.fgid == 0, "您已经加入了一个公会");
        require(guild.rule != GuildConst::CLOSED, "这个公会暂时不接受新成员");
        require(company.level >= guild.reqCompanyLvl, fmt::format("公司达到{}级才能加入这个公会", guild.reqCompanyLvl));
        require(hasRoom(guild), "公会已经满员了");
        if (guild.rule == GuildConst::BY_APPLICATION) {
            apply(company, guild);
            return company.toast("申请已提交，请等待审批");
        }
        admit(company, guild);
        showHome(company);
    }

    void apply(Company& applicant, Guild& guild)
    {
        require(applicant.fgid == 0, "您已经加入了一个公会");
        // Refuses a second application to the same guild; applying to several guilds at a time is
        // allowed.
        require(std::ranges::count(guild.applications, &applicant, &Application::applicant) == 0, "您已经申请过了，请等待审批");
        guild.applications.push_back({&applicant, server.now()});
        for (Company* member : membersOf(guild))
            if (standing(*member).role != GuildConst::MEMBER) member->dots[NewEventConst::GUILD_APPLY] = true;
    }

    void decide(Company& officer, Long uuid, int32_t decision)
    {
        Guild& guild = runBy(officer);
        Company* applicant = server.find(uuid);
        // An unknown uuid gives a null applicant. The list holds no null pointers, so that case
        // ends in the same refusal as an application already dealt with.
        const auto application = std::ranges::find(guild.applications, applicant, &Application::applicant);
        require(application != guild.applications.end(), "这份申请已经处理过了");
        if (decision != GuildConst::ACCEPT) {
            guild.applications.erase(application);
            // The name comes through the company pointer, as the iterator is no longer valid after
            // the erase.
            return officer.toast("已拒绝" + applicant->name + "的申请");
        }
        // Checked before accept, so with a full guild the application stays on the list for later.
        // A rejection above needs no room.
        require(hasRoom(guild), "公会已经满员了");
        accept(*applicant, guild);
        officer.toast(applicant->name + "加入了公会");
        showHome(officer);
    }

    // For admissions decided by somebody else, whether an officer or everySecond: the applicant
    // has to be told, which join does not need.
    void accept(Company& applicant, Guild& guild)
    {
        admit(applicant, guild);
        applicant.dots[NewEventConst::GUILD_JOIN] = true;
        applicant.toast("您已加入" + guild.name);
    }

    // The one way in during play. It checks neither room nor an existing membership; callers must
    // do so first. The new member's rank is already MEMBER, by default or from release.
    void admit(Company& company, Guild& guild, const std::string& how = "加入了公会")
    {
        // Withdraws the company's applications everywhere, this guild included, so that no other
        // guild can take it afterwards. Iterators into these lists do not survive the call.
        for (auto& [fgid, any] : guilds_)
            std::erase_if(any.applications, [&](const Application& one) { return one.applicant == &company; });
        company.fgid = guild.fgid;
        company.guildName = guild.name;
        company.did("guild");
        standing(company).lastSeen = server.now();
        note(guild, company.name + how);
    }

    // A leader may go only as the last member, and the guild is then dissolved, so no guild is
    // left without a leader this way.
    void leave(Company& company)
    {
        Guild& guild = guildOf(company);
        if (standing(company).role == GuildConst::LEADER) {
            require(headCount(guild) == 1, "会长要先转让职位，才能退出");
            return dismiss(company);
        }
        note(guild, company.name + "退出了公会");
        release(company);
    }

    void expel(Company& member)
    {
        // The log line has to come before release, which clears the fgid that guildOf needs.
        note(guildOf(member), member.name + "被请出了公会");
        release(member);
        member.dots[NewEventConst::GUILD_KICK] = true;
    }

    void dismiss(Company& leader)
    {
        const Guild& guild = ledBy(leader);
        // membersOf returns a list of its own, so clearing each fgid does not disturb the loop.
        for (Company* member : membersOf(guild)) {
            release(*member);
            // Those sent away by the decision see the dot; the leader, who made it, does not.
            member->dots[NewEventConst::GUILD_KICK] = member != &leader;
        }
        // Comes last, as guild refers into the map and is gone after this. Members have been
        // released by then, so no fgid points to a missing guild.
        guilds_.erase(int32_t(guild.fgid));
    }

    // Undoes membership for leaving, expulsion and dissolution alike. The rank must fall back to
    // MEMBER, or it would be carried into the next guild.
    static void release(Company& company)
    {
        company.fgid = 0;
        company.guildName.clear();
        company.dots[NewEventConst::GUILD_APPLY] = false;
        standing(company).role = GuildConst::MEMBER;
        standing(company).weekactive = 0;
    }

    // Running it.

    void manage(Company& officer, Company& member, int32_t operation)
    {
        // Elders may expel, but handing over the lead and appointing elders are for the leader.
        Guild& guild = operation == GuildConst::EXPEL ? runBy(officer) : ledBy(officer);
        int32_t& role = standing(member).role;
        require(&member != &officer, "不能对自己这样做");
        // Strictly lower, so an elder can expel plain members but not another elder. This needs
        // role numbers that rise with rank, as does the order in membersOf.
        require(role < standing(officer).role, "只能管理职位比您低的成员");
        if (operation == GuildConst::EXPEL) {
            expel(member);
        } else if (operation == GuildConst::MAKE_LEADER) {
            // One step swaps the ranks: the member gets LEADER from the officer, who becomes an
            // elder. The guild thus has one leader before and after.
            role = std::exchange(standing(officer).role, GuildConst::ELDER);
            note(guild, fmt::format("{}把会长的职位转让给了{}", officer.name, member.name));
        } else {
            require(operation == GuildConst::MAKE_ELDER, "没有这种操作");
            require(role != GuildConst::ELDER, member.name + "已经是长老了");
            role = GuildConst::ELDER;
            note(guild, member.name + "被任命为长老");
        }
        // Each branch ends by writing a log line, and the log has the newest first, so this
        // repeats the line just written.
        officer.toast(guild.log.front().content);
    }

    void configure(Company& officer, const std::string& icon, int32_t rule, int32_t level)
    {
        // Icon, rule and level are all checked before the first is stored, so a refused request
        // changes nothing. The range test on the rule relies on FREE being the lowest code and
        // CLOSED the highest.
        Guild& guild = runBy(officer);
        checkIcon(icon);
        require(rule >= GuildConst::FREE && rule <= GuildConst::CLOSED, "没有这种加入方式");
        require(level >= rules_.minLevel && level <= rules_.maxLevel, "等级要求超出了范围");
        guild.icon = icon;
        guild.rule = rule;
        guild.reqCompanyLvl = level;
        officer.toast("设置已保存");
        showHome(officer);
    }

    void checkIcon(const std::string& icon) const { require(std::ranges::count(rules_.icons, icon) > 0, "请选择一个徽章"); }

    void note(Guild& guild, const std::string& event)
    {
        constexpr size_t kept = 50;
        guild.log.insert(guild.log.begin(), {event, Long(uint64_t(server.now()))});
        // Drops the oldest line from the end once there are 51.
        if (guild.log.size() > kept) guild.log.resize(kept);
    }

    // Visits.

    void visit(Company& guest, Company& host, int32_t index)
    {
        std::vector<Long>& visited = standing(guest).visited;
        // A negative index turns into a huge number in the cast, so one comparison refuses both
        // ends.
        require(size_t(index) < options_.size(), "没有这种拜访方式");
        // Being strict, this also rules out visiting oneself.
        require(host.level > guest.level, "只能拜访等级比您高的成员");
        require(std::ranges::count(visited, host.id) == 0, "今天已经拜访过" + host.name + "了");
        require(std::ssize(visited) < visits_.made, fmt::format("每天最多拜访{}位成员", visits_.made));
        const Option& option = options_[size_t(index)];
        guest.take(option.price);
        visited.push_back(host.id);
        // A host who has reached the daily limit gets nothing more, but the guest has paid and is
        // rewarded all the same.
        receiveVisit(host);
        guest.did("visit");
        guest.reward({stamina(option.stamina)});
    }

    // received limits the day and starts again in newDay, while unclaimed keeps growing until the
    // thanks are collected. With a limit of 5, a sixth visit changes neither.
    void receiveVisit(Company& host)
    {
        if (standing(host).received >= visits_.received) return;
        ++standing(host).received;
        ++standing(host).unclaimed;
    }

    // Thanks add up by visit: 20 of a good for each makes 60 for three.
    Good thanksFor(int32_t visits) const { return {thanks_.type, thanks_.id, thanks_.count * visits}; }

    // Who is who; each refuses where there is none.

    static Standing& standing(Company& company) { return company.state<Standing>(); }

    // Relies on every fgid other than 0 having its entry in guilds_, which is why dismiss releases
    // the members before it erases.
    Guild& guildOf(const Company& company)
    {
        require(company.fgid != 0, "您还没有加入公会");
        return guilds_.at(company.fgid);
    }

    Guild& runBy(Company& officer)
    {
        // A company without a guild is let through here so that guildOf can refuse it with the
        // message that fits.
        require(officer.fgid == 0 || standing(officer).role != GuildConst::MEMBER, "只有会长和长老才能这样做");
        return guildOf(officer);
    }

    Guild& ledBy(Company& leader)
    {
        require(leader.fgid == 0 || standing(leader).role == GuildConst::LEADER, "只有会长才能这样做");
        return guildOf(leader);
    }

    // Finds somebody in the caller's own guild, which may be the caller; manage and visit have to
    // rule that out themselves.
    Company& colleague(const Company& company, Long uuid)
    {
        Company* other = server.find(uuid);
        require(other && other->fgid == guildOf(company).fgid, "对方已经不在公会里了");
        return *other;
    }

    Company& named(Words& words)
    {
        Company* company = server.find(words.word());
        require(company, "there is no such account");
        return *company;
    }

    // Found by going through all companies, since guilds keep no list of members. Companies equal
    // in rank and level stay in the server's order.
    std::vector<Company*> membersOf(const Guild& guild)  // by rank, then by level
    {
        std::vector<Company*> members;
        for (Company& company : server.companies)
            if (company.fgid == guild.fgid) members.push_back(&company);
        std::ranges::stable_sort(members, std::greater(),
                                 [](Company* one) { return std::pair(standing(*one).role, one->level); });
        return members;
    }

    int32_t headCount(const Guild& guild) { return int32_t(std::ranges::count(server.companies, guild.fgid, &Company::fgid)); }
    bool hasRoom(const Guild& guild) { return headCount(guild) < rules_.places; }

    // Activity is capped for the whole guild by maxActive and for one member and day by
    // maxDayActive; patience is in milliseconds.
    struct {
        std::vector<std::string> icons;
        int32_t price = 0, letters = 0, places = 0, minLevel = 0, maxLevel = 0, maxActive = 0, maxDayActive = 0, patience = 0;
    } rules_;
    struct {
        int32_t made = 0, received = 0;
    } visits_;
    std::vector<Option> options_;
    Good thanks_;
    // Adding or erasing one guild leaves references to the others valid, which the methods passing
    // Guild& around depend on.
    std::map<int32_t, Guild> guilds_;
    int32_t nextId_ = 20001;
};
FEATURE(Guilds, "guild")

}  // namespace
