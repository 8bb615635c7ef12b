#include <fmt/format.h>
#include <fmt/ranges.h>

#include <deque>
#include <memory>
#include <random>

#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/ui/controls/Page.h"
#include "core/ui/controls/Scroller.h"
#include "core/ui/panels/EffectManager.h"
#include "core/ui/panels/PanelView.h"
#include "core/ui/panels/Screen.h"
#include "devkit/driver/components.h"
#include "devkit/driver/inspection.h"
#include "devkit/driver/steps.h"
#include "engine/base/log.h"
#include "engine/display/Stage.h"
#include "engine/text/TextInput.h"
#include "features/guide/GuideManager.h"

using namespace engine;

namespace script {
namespace {

constexpr int OUTING = 500;      // gestures between two ways home
constexpr int MOST_TRIES = 150;  // gestures on the way home, a second apart: a fight may have to end first
constexpr size_t LINES_TOLD = 25;

constexpr const char* TEXTS[] = {"",
                                 "ann",
                                 "secret",
                                 "0",
                                 "-1",
                                 "99999999999",
                                 "10024",
                                 "VIP980",
                                 "晨光贸易",
                                 "早安",
                                 "<b>{0}</font>&",
                                 "%s 😀 '\"\\",
                                 "很长很长很长很长很长很长很长很长很长很长很长很长很长很长很长很长的名字"};

constexpr const char* TROUBLES[] = {"delay 300", "delay 2000", "decline 1", "decline 2", "close"};

// What the server's are: each seed has its own.
constexpr const char* MANNERS[] = {"", "after toast", "late replace", "replace single question", "late single toast"};

// What happens to a company meanwhile, in the sample world. The gifts let it go on spending.
constexpr const char* NEWS[] = {
    "give coin:200000 diamond:1000 stamina:60",
    "give arenaCoin:1000 towerCoin:1000 exp:300",
    "give tie:3 umbrella:3 wallet:3 pen_1:3 glasses_1:3 shoe_1:3 watch_1:3 suit_1:3 piece_phone:9 reel_1:5 recipe_1:2",
    "give manual_2:9 ticket_1:9 badge_lan:30 badge_amara:20 vase gift_1 coffee_1",
    "grant exp:300 stamina:30",
    "pay 4",
    "mail 急件 请查收 coin:1 cake",
    "say @tiger 1 早",
    "say @cloud 3 在吗",
    "broadcast",
    "shop 2 60",
    "guildApply @cat",
    "guildVisit",
    "guildExpel",
    "tries 0",
    "floor 6 1"};

bool isIn(SceneId id) { return View::screen().currentBg() && View::screen().currentBg()->sceneId == id; }
bool isSceneInFront(SceneId id) { return isIn(id) && View::screen().panel->childCount() == 0; }

bool isTownInFront()
{
    if (Data::state() != Data::State::inPlay || !isSceneInFront(SceneId::town)) return false;
    return isWithin(Stage::instance().hitTest(middleOf(stageBox())), View::screen().currentBg().get());
}

bool isSomethingUnderWay()
{
    return EffectManager::instance().isPlayingPanelEffect() || labelOf(*Stage::instance().hitTest({1, 1})) == "waiting";
}

// Where a touch may go.
struct Aim {
    DisplayObject* object;
    std::string label, spot;
};

const Aim* called(const std::vector<Aim>& aims, std::string_view end)
{
    const auto found = std::find_if(aims.rbegin(), aims.rend(), [&](const Aim& aim) { return aim.label.ends_with(end); });
    return found == aims.rend() ? nullptr : &*found;
}

// A control is as boring as it has been touched often, or as the least boring that its last touch brought up. So the monkey
// tries all of a screen before it leaves, and finds its way back to the deepest dialogs.
class Curiosity {
public:
    double boredom(const std::string& label) { return std::min(known_[label].touches, known_[label].beyond); }
    void see(const std::vector<Aim>& aims);
    void touch(const std::string& label) { ++(last_ = &known_[label])->touches; }

private:
    struct Control {
        double touches = 0, beyond = INFINITY;
        bool leadsBack = false;  // nothing is opened for the sake of what lies behind it
    };
    std::map<std::string, Control> known_;  // by label
    Control* last_ = nullptr;
    std::set<std::string> seen_;  // before that was touched
    size_t panels_ = 0;           // likewise
};

void Curiosity::see(const std::vector<Aim>& aims)
{
    constexpr double WAY = 0.5;  // what it costs to go one screen further
    const std::set<std::string> before = std::exchange(seen_, {});
    double beyond = INFINITY;
    for (const Aim& aim : aims) {
        seen_.insert(aim.label);
        if (!before.contains(aim.label) && !known_[aim.label].leadsBack) beyond = std::min(beyond, boredom(aim.label) + WAY);
    }
    const size_t panelsBefore = std::exchange(panels_, View::screen().panel->childCount());
    if (!last_) return;
    last_->beyond = beyond;
    last_->leadsBack = panels_ < panelsBefore && !isIn(SceneId::battle);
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

    bool planNext();
    void planGesture();
    void planWayHome();
    void planLogin(const std::vector<Aim>& aims);
    void planTap(const Aim& aim) { plan("touch " + aim.spot, aim.label); }
    std::vector<Aim> lookAround();
    void bearWithTutorial(std::vector<Aim>& aims);
    const Aim& choose(const std::vector<Aim>& aims);
    Point spotIn(const Rect& box);
    void serverDoes(const std::string& command);
    void calmServer();
    void noteScreens();
    void tell(const std::string& line);

    Run& run_;
    std::mt19937_64 chance_;
    const std::string manners_ = std::string("manners ") + MANNERS[run_.seed % std::size(MANNERS)];
    int gestures_, made_ = 0, outing_ = 0, tries_ = 0;
    int calmAt_ = 0;  // the gesture with which the server's trouble ends
    int barred_ = 0;  // gestures in a row that met only the tutorial's mask
    Curiosity curiosity_;
    bool isHasty_ = true;  // its next gesture does not wait for what the last one has begun
    std::deque<std::pair<std::string, std::string>> planned_;
    std::deque<std::string> told_;
    Action action_;
};

bool Monkey::play()
{
    noteScreens();
    if (!action_ && planned_.empty()) return !planNext();
    if (!action_) {
        const auto [line, remark] = planned_.front();
        planned_.pop_front();
        tell(remark.empty() ? line : "# " + remark + "\n  " + line);
        action_ = step(run_, line);
    }
    if (action_()) action_ = nullptr;
    return false;
}

// False when it is at home for good.
bool Monkey::planNext()
{
    if (tries_ > 0 && isTownInFront()) {
        if (made_ == gestures_) return false;
        outing_ = tries_ = 0;
    }
    if (made_ == gestures_ || outing_ == OUTING) {
        planWayHome();
        return true;
    }
    if (!isHasty_ && isSomethingUnderWay()) {
        isHasty_ = below(30) == 0;
        action_ = pause(70);
        return true;
    }
    ++made_;
    ++outing_;
    planGesture();
    return true;
}

void Monkey::noteScreens()
{
    const PanelLayer& layer = *View::screen().panel;
    for (size_t i = 0; i < layer.childCount(); ++i)
        if (auto* panel = dynamic_cast<BasePanel*>(layer.child(i))) run_.visited.insert(panel->owner.get());
}

void Monkey::tell(const std::string& line)
{
    log(fmt::format("monkey {}: {}", made_, line));  // among the messages that it causes
    told_.push_back(line);
    if (told_.size() > LINES_TOLD) told_.pop_front();
    run_.story = fmt::format("The monkey's last steps, up to gesture {} with --seed {} and server {}:\n  {}\n", made_, run_.seed,
                             manners_, fmt::join(told_, "\n  "));
}

// Unlike a script's step it may be refused: nobody is playing, or the company has no guild.
void Monkey::serverDoes(const std::string& command)
{
    if (run_.tellServer && run_.tellServer(command).empty()) tell("server " + command);
}

void Monkey::calmServer()
{
    for (const char* command : {"delay 0", "decline 0", "refuse"}) serverDoes(command);
}

Point Monkey::spotIn(const Rect& box)
{
    const double x = box.x + below(box.width), y = box.y + below(box.height);
    return {std::ceil(x), std::ceil(y)};
}

// The stage itself, and all that a touch reaches.
std::vector<Aim> Monkey::lookAround()
{
    std::vector<Touchable> targets = touchables();
    targets.insert(targets.begin(), {&Stage::instance(), stageBox()});
    const int attempts = GuideManager::isExistGuide() ? 30 : 3;  // the hole in its mask may be small
    std::vector<Aim> aims;
    for (const auto& [object, box] : targets) {
        for (int attempt = 0; attempt < attempts; ++attempt) {
            const Point at = spotIn(box);
            if (!isWithin(Stage::instance().hitTest(at), object)) continue;
            aims.push_back({object, labelOf(*object), fmt::format("{:.0f},{:.0f}", at.x, at.y)});
            break;
        }
    }
    return aims;
}

// It seldom skips a guide, and never one that leaves it nothing else to touch.
void Monkey::bearWithTutorial(std::vector<Aim>& aims)
{
    const auto skips = [](const Aim& aim) { return aim.label.starts_with("guide_skip"); };
    const auto skipping = size_t(std::ranges::count_if(aims, skips));
    const bool isBarred = skipping > 0 && aims.size() == skipping + 1;
    barred_ = isBarred ? barred_ + 1 : 0;
    if (barred_ == MOST_TRIES) throw std::runtime_error("The tutorial's mask lets no touch through.");
    if (isBarred || below(200) > 0) std::erase_if(aims, skips);
}

// Nearly always what promises most.
const Aim& Monkey::choose(const std::vector<Aim>& aims)
{
    const Aim* best = &aims[size_t(below(double(aims.size())))];
    double least = below(30) == 0 ? 0 : INFINITY;
    for (const Aim& aim : aims) {
        const double boredom = curiosity_.boredom(aim.label) + below(100) / 100.0;
        if (boredom >= least) continue;
        least = boredom;
        best = &aim;
    }
    curiosity_.touch(best->label);
    return *best;
}

void Monkey::planGesture()
{
    if (made_ == 1) serverDoes(manners_);
    if (calmAt_ == made_) calmServer();
    if (below(60) == 0) {
        const std::string trouble = oneOf(TROUBLES);
        if (trouble == "close" && below(2) == 0) serverDoes("refuse 服务器维护中");  // the only way back to the login screen
        serverDoes(trouble);
        calmAt_ = made_ + 1 + below(20);
    }
    if (below(40) == 0) serverDoes(oneOf(NEWS));
    std::vector<Aim> aims = lookAround();
    bearWithTutorial(aims);
    curiosity_.see(aims);
    const Aim& aim = choose(aims);
    const bool scrolls =
        dynamic_cast<Scroller*>(aim.object) || dynamic_cast<Pager*>(aim.object) || dynamic_cast<BaseScene*>(aim.object);
    const int kind = below(16);
    if (called(aims, "login_UI.Btn_login") && kind < 4) {
        planLogin(aims);
    } else if (dynamic_cast<TextInput*>(aim.object)) {
        planTap(aim);
        plan(std::string("write ") + oneOf(TEXTS));
    } else if (kind == 0) {
        plan(fmt::format("hold {} {}", aim.spot, 100 + below(1500)), aim.label);
    } else if (kind == 1 || (scrolls && kind > 4)) {
        const int across = below(1000) - 500, down = below(1000) - 500;
        plan(fmt::format("drag {} {} {}", aim.spot, across, down), aim.label);
    } else {
        plan((kind < 4 ? "doubletap " : "touch ") + aim.spot, aim.label);
    }
    if (isSceneInFront(SceneId::battle) && below(4) == 0) plan("sleep 5000");  // else it would leave every fight before its end
    isHasty_ = below(5) == 0;
    if (!isHasty_ || below(2) == 0) plan(fmt::format("sleep {}", 70 + below(200)));
}

void Monkey::planLogin(const std::vector<Aim>& aims)
{
    for (const auto& [name, text] : {std::pair(".account_input", run_.account), {".password_input", "secret"}}) {
        const Aim* input = called(aims, name);
        if (!input) continue;
        planTap(*input);
        plan("key 65 ctrl");
        plan("write " + text);
    }
    planTap(*called(aims, "login_UI.Btn_login"));
}

// As a player would: by the buttons that lead out, and now and then by anything else.
void Monkey::planWayHome()
{
    if (tries_++ == MOST_TRIES) throw std::runtime_error("No touches lead back to the town.");
    if (tries_ == 1) {
        calmServer();
        return plan("sleep 2500");  // for what is under way
    }
    const std::vector<Aim> aims = lookAround();
    const Aim* close = called(aims, ".btn_close");
    if (!close) close = called(aims, ".btn_back");
    if (close && below(4) > 0)
        planTap(*close);
    else if (called(aims, "login_UI.Btn_login"))
        planLogin(aims);
    else
        planTap(below(2) == 0 ? choose(aims) : oneOf(aims));  // chance alone may overlook the one way out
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

Action missedStep(Run& run, Words&)
{
    return once([&run] {
        std::string missed;
        const auto screen = [&](const std::string& getter) {
            const IView* view = View::find(getter);
            if (dynamic_cast<const PanelView*>(view) && !run.visited.contains(view)) missed += " " + getter;
        };
        const auto request = [&](const std::string& name, MessageType id) {
            if (run.timesHeard && name.starts_with("CG_") && run.timesHeard(id) == 0) missed += " " + name;
        };
#define SCREEN(getter, Class) screen(#getter);
#define CONTROLLER(getter, Class)
#include "core/mvc/getters.inc"
#define MESSAGE(name, id) request(#name, MessageType::name);
#include "core/net/messages.def"
#undef MESSAGE
        fmt::print(stderr, "missed:{}\n", missed);
    });
}

}  // namespace

Steps monkeySteps() { return {{"monkey", monkeyStep}, {"missed", missedStep}}; }

}  // namespace script
