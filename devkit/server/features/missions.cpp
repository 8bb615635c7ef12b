/*
 * Derives the task lists of a company from its deed counters and from the ids it has claimed. The
 * constructor reads the rules into tasks_, and list computes the visible rows afresh on each call,
 * so progress is not stored anywhere. tellList sends a whole list and remembers it in told; settle
 * then has tellNews compare the present list with that copy and send the difference. claim checks
 * against the same computed list, and its effect reaches the client through the next settle.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <set>

#include "devkit/server/features/campaign.h"
#include "features/missions/TaskInfoData.h"
#include "features/pve/PveConst.h"
#include "model/NewEventConst.h"

namespace {

// Missions and daily tasks. Both count the deeds that other features report by Company::did().
class Missions : public Feature {
public:
    Missions(DevServer& server, const Element& world) : Feature(server)
    {
        for (Element from : world.children("mission")) read(from, false);
        for (Element from : world.children("daily")) read(from, true);

        on(CG_TASK_ENTER, [this](Company& company) { tellList(company, false); });
        on(CG_TODO_ENTER, [this](Company& company) { tellList(company, true); });
        on(CG_TASK_REWARD, [this](Company& company, int32_t id) { claim(company, false, id); });
        on(CG_TODO_REWARD, [this](Company& company, int32_t id) { claim(company, true, id); });
        command("did", "DEED [TIMES]", [this](Company& company, Words& words) {
            const std::string deed = words.word();
            require(catalogue.isDeed(deed), fmt::format("{}", fmt::join(catalogue.deeds, " ")));
            company.did(deed, words.number(1));
        });
    }

    void found(Company& company, const Element& start) override
    {
        // Claims in the start data go to the missions' board; the daily board gets none.
        for (int32_t id : start.numbers("claimed")) board(company, false).claimed.insert(id);
        for (Element deed : start.children("did")) {
            company.did(deed.text("key"), deed.number("today", 0));
            company.reached(deed.text("key"), deed.number("ever", 0));
        }
    }
    void login(Company& company) override
    {
        // Forgetting what was told keeps tellNews silent until the client has asked for the lists
        // again.
        for (bool daily : {false, true}) board(company, daily).told.reset();
    }
    // A daily task of type monthCard counts lifetime deeds, so clearing its claim makes it
    // collectable again each day.
    void newDay(Company& company) override { board(company, true).claimed.clear(); }
    void settle(Company& company) override
    {
        for (bool daily : {false, true}) tellNews(company, daily);
        company.dots[NewEventConst::TODO] = std::ranges::count(list(company, true), done, &TaskInfoData::state) > 0;
    }

private:
    static constexpr int32_t underWay = TaskConst::STATE_TYPE_0, done = TaskConst::STATE_TYPE_1,
                             claimed = TaskConst::STATE_TYPE_2;
    // It stays when it is claimed, and goes by what was ever done.
    static constexpr int32_t monthCard = TaskConst::TASK_TYPE_11;

    struct Task : TaskInfoData {
        std::string deed;
        int32_t count = 1, level = 0, after = 0;
        Goods reward;
    };
    struct Board {
        std::set<int32_t> claimed;
        std::optional<std::vector<TaskInfoData>> told;  // none until the client has asked
    };
    // The flag serves as the index, false for missions and true for daily tasks, as it does in
    // tasks_. An id may therefore occur in both without a clash.
    static Board& board(Company& company, bool daily) { return company.state<std::array<Board, 2>>()[daily]; }

    void read(const Element& from, bool daily)
    {
        Task& task = tasks_[daily][from.number("id")];
        READ(from, task, id, icon, title, desc, type, deed, count, level, after);
        if (!catalogue.isDeed(task.deed)) from.fail("the rules know no such deed");
        task.reward = catalogue.goods(from, "reward");
        // The same goods twice: reward is what claim grants, rewards is the form in the record for
        // the client.
        task.rewards = catalogue.rewards(task.reward);

        // The position in this list is the forward type that is sent, so the order matters: "gold"
        // gives 4, and a task without "go" gives 0.
        const std::vector<std::string> targets = {"", "stage", "building", "button", "gold", "map", "elite"};
        const auto target = std::ranges::find(targets, from.text("go", ""));
        if (target == targets.end()) from.fail("there is no such place to go");
        task.forward = {.type = int32_t(target - targets.begin()),
                        .val = from.number("to", 0),
                        .cnt = from.number("chapter", 0),
                        .vipLevel = *target == "stage"};
    }

    std::vector<TaskInfoData> list(Company& company, bool daily) const
    {
        const std::set<int32_t>& taken = board(company, daily).claimed;
        std::vector<TaskInfoData> shown;
        for (const auto& [id, task] : tasks_[daily]) {
            // The predecessor must be claimed on the same board, so a chain of daily tasks starts
            // over when newDay clears the claims.
            if (company.level < task.level || (task.after && !taken.contains(task.after))) continue;
            if (taken.contains(id) && task.type != monthCard) continue;
            const int32_t count = (daily && task.type != monthCard ? company.deedsToday : company.deeds)[task.deed];
            // Copies the record part of the task, so the changes below leave the shared rules in
            // tasks_ alone.
            TaskInfoData& record = shown.emplace_back(task);
            record.state = count >= task.count ? done : underWay;
            // The count is capped for display: 7 deeds for a task that wants 5 read "5/5".
            record.progress = fmt::format("{}/{}", std::min(count, task.count), task.count);
            if (record.forward.type == TaskConst::FORWARD_TYPE_1) leadToNextStage(company, record.forward);
            if (!taken.contains(id)) continue;
            record.state = claimed;
            record.progress = "已领取";
        }
        return shown;
    }

    // The stage that a mission is about may still be locked.
    void leadToNextStage(Company& company, RewardSimpleInfoData& target) const
    {
        const Campaign& campaign = server.feature<Campaign>();
        // The smaller id wins: a mission for stage 12 leads to stage 8 while reachedStage gives 8,
        // but one for stage 5 still leads to 5.
        const CampaignStage& next = campaign.stage(std::min(target.val, campaign.reachedStage(company, PveConst::NORMAL)));
        target.val = next.id;
        target.cnt = next.chapter;
    }

    void tellList(Company& company, bool daily)
    {
        const auto& tasks = board(company, daily).told.emplace(list(company, daily));
        if (daily) return company.tell(GC_TODO_DATA_LIST, with(tasks, dailyTaskLayout));
        company.tell(GC_TASK_DATA_LIST, -1, with(tasks, missionLayout));
    }

    void tellNews(Company& company, bool daily)
    {
        auto& told = board(company, daily).told;
        if (!told) return;
        const std::vector<TaskInfoData> now = list(company, daily);
        // An update message carries id, state and progress but no destination, so a changed
        // forward.val needs the whole list.
        const auto isSameRow = [](const TaskInfoData& a, const TaskInfoData& b) {
            return a.id == b.id && a.forward.val == b.forward.val;
        };
        // Lists of different length are unequal too, so the loop below can index both with the
        // same i.
        if (!std::ranges::equal(now, *told, isSameRow)) return tellList(company, daily);
        // Comparing progress suffices, because the text changes along with the state: 4/5 becomes
        // 5/5 when done, and a claimed row has a text of its own.
        for (size_t i = 0; i < now.size(); ++i)
            if (now[i].progress != (*told)[i].progress)
                company.tell(daily ? GC_TODO_UPDATE : GC_TASK_UPDATE, now[i].id, now[i].state, now[i].progress);
        told = now;
    }

    void claim(Company& company, bool daily, int32_t id)
    {
        const auto claimable = [id](const TaskInfoData& task) { return task.id == id && task.state == done; };
        // Hidden, unfinished and already claimed tasks all fail this one test, since list leaves
        // them out or gives them another state.
        require(std::ranges::any_of(list(company, daily), claimable), "这份奖励现在不能领取");
        board(company, daily).claimed.insert(id);
        company.reward(tasks_[daily].at(id).reward);
        // Claiming is itself a deed, so another task can count the daily rewards collected.
        if (daily) company.did("daily");
    }

    std::array<std::map<int32_t, Task>, 2> tasks_;  // the missions, then the daily ones
};
FEATURE(Missions, "missions")

}  // namespace
