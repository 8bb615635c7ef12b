#include <fmt/format.h>

#include <deque>
#include <memory>
#include <random>

#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/ui/panels/Screen.h"
#include "devkit/driver/components.h"
#include "devkit/driver/inspection.h"
#include "devkit/driver/steps.h"
#include "engine/display/Stage.h"
#include "engine/text/TextInput.h"

using namespace engine;

namespace script {
namespace {

constexpr int MOST_TRIES = 150;  // gestures on the way home, a second apart: a fight may have to end first
constexpr size_t LINES_TOLD = 25;

bool isTownInFront()
{
    const Screen& screen = View::screen();
    const Ref<BaseScene>& scene = screen.currentBg();
    if (Data::state() != Data::State::inPlay || !scene || scene->sceneId != SceneId::town) return false;
    return screen.panel->childCount() == 0 && isWithin(Stage::instance().hitTest(middleOf(stageBox())), scene.get());
}

// Makes up lines of a script and plays them, so that what it did can be read, and pasted into a script.
class Monkey {
public:
    Monkey(Run& run, int gestures) : run_(run), chance_(run.seed), gestures_(gestures) {}
    bool play();

private:
    int below(double count) { return int(chance_() % uint64_t(std::max(count, 1.0))); }  // the same with every library
    template <class List> auto oneOf(const List& list) { return list[size_t(below(double(std::size(list))))]; }
    void plan(std::string line, const std::string& remark = "") { planned_.emplace_back(std::move(line), remark); }

    void planGesture();
    void planTrouble();
    void planWayHome();
    void planTap(const Touchable& target);
    std::string spotIn(const Rect& box);
    void tell(const std::string& line);

    Run& run_;
    std::mt19937_64 chance_;
    int gestures_, tries_ = 0;
    std::deque<std::pair<std::string, std::string>> planned_;
    std::deque<std::string> told_;
    Action action_;
};

bool Monkey::play()
{
    if (!action_ && planned_.empty()) {
        run_.isTimed = false;
        if (tries_ > 0 && isTownInFront()) return true;
        if (gestures_-- > 0)
            planGesture();
        else
            planWayHome();
        return false;
    }
    if (!action_) {
        const auto [line, remark] = planned_.front();
        planned_.pop_front();
        tell(remark.empty() ? line : "# " + remark + "\n  " + line);
        action_ = step(run_, line);
    }
    if (action_()) action_ = nullptr;
    return false;
}

void Monkey::tell(const std::string& line)
{
    told_.push_back(line);
    if (told_.size() > LINES_TOLD) told_.pop_front();
    run_.story = fmt::format("The monkey's last steps, with --seed {}:\n  {}\n", run_.seed, fmt::join(told_, "\n  "));
}

std::string Monkey::spotIn(const Rect& box)
{
    const double x = box.x + below(box.width), y = box.y + below(box.height);
    return fmt::format("{:.0f},{:.0f}", std::ceil(x), std::ceil(y));
}

void Monkey::planTap(const Touchable& target) { plan("touch " + spotIn(target.box), labelOf(*target.object)); }

void Monkey::planGesture()
{
    static const char* const texts[] = {"",           "ann",
                                        "secret",     "0",
                                        "-1",         "99999999999",
                                        "晨光贸易",   "<b>{0}</font>&",
                                        "%s 😀 '\"\\", "很长很长很长很长很长很长很长很长很长很长很长很长很长很长很长很长的名字"};
    if (run_.tellServer && below(25) == 0) planTrouble();
    std::vector<Touchable> targets = touchables();
    targets.push_back({&Stage::instance(), stageBox()});
    const Touchable target = oneOf(targets);
    const std::string spot = spotIn(target.box), label = labelOf(*target.object);
    const int kind = below(10);
    if (dynamic_cast<TextInput*>(target.object)) {
        plan("touch " + spot, label);
        plan(std::string("write ") + oneOf(texts));
    } else if (kind == 0) {
        plan(fmt::format("hold {} {}", spot, 100 + below(1500)), label);
    } else if (kind == 1) {
        const int across = below(800) - 400, down = below(800) - 400;
        plan(fmt::format("drag {} {} {}", spot, across, down), label);
    } else {
        plan((kind == 2 ? "doubletap " : "touch ") + spot, label);
    }
    if (below(2) == 0) plan(fmt::format("sleep {}", below(700)));  // else into the transition that it has begun
}

void Monkey::planTrouble()
{
    static const char* const troubles[] = {"delay 0", "delay 0", "delay 300", "delay 2000", "decline 1", "decline 2", "close"};
    plan(std::string("server ") + oneOf(troubles));
}

// As a player would: by the buttons that lead out, and now and then by anything else.
void Monkey::planWayHome()
{
    if (tries_++ == MOST_TRIES) throw std::runtime_error("No touches lead back to the town.");
    if (tries_ == 1 && run_.tellServer) {
        plan("server delay 0");
        plan("server decline 0");
    }
    const std::vector<Touchable> targets = touchables();
    const auto called = [&](std::string_view end) {
        return std::find_if(targets.rbegin(), targets.rend(), [&](auto& one) { return labelOf(*one.object).ends_with(end); });
    };
    if (tries_ == 1 || targets.empty()) return plan("sleep 2500");  // for what is under way
    if (const auto close = called(".btn_close"); close != targets.rend() && below(4) > 0) {
        planTap(*close);
    } else if (const auto login = called("login_UI.Btn_login"); login != targets.rend()) {
        for (const auto& [input, text] : {std::pair(".account_input", "ann"), {".password_input", "secret"}}) {
            if (called(input) == targets.rend()) continue;
            planTap(*called(input));
            plan(std::string("write ") + text);
        }
        planTap(*login);
    } else {
        planTap(oneOf(targets));
    }
    plan("sleep 1000");
}

Action monkeyStep(Run& run, Words& words)
{
    const Action begin = once([&run] { run.allowed.push_back("BaseSocket.SENDERROR"); });  // a request may meet a hang-up
    const Action end = once([&run] {
        run.allowed.pop_back();
        run.story.clear();
    });
    return inOrder({begin, [monkey = std::make_shared<Monkey>(run, int(words.number()))] { return monkey->play(); }, end});
}

}  // namespace

Steps monkeySteps() { return {{"monkey", monkeyStep}}; }

}  // namespace script
