/*
 * Chooses the guide that runs and keeps the record of those completed. The game's check functions
 * look for the first open guide that matches; readyGuide() then moves it out of guideDatas and
 * makes it current, while the one before either waits for a tap on its target or drops out.
 * Nothing can match before init() has decoded the file. A guide with a battleWave starts no step
 * by itself: it asks for its battle, which then drives it through checkBattleGuide(). Every way
 * out of the current guide passes through endGuide(), which releases whoever waited for it.
 */
#include "features/guide/GuideManager.h"

#include <set>

#include "core/alert/Alert.h"
#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/res/Resource.h"
#include "core/utils/StringUtils.h"
#include "features/battle/BattleControler.h"
#include "features/battle/BattleScreen.h"
#include "features/guide/Guide.h"
#include "features/login/LoginMessage.h"
#include "features/platform/Analytics.h"
#include "features/platform/MemoryModeManager.h"
#include "features/player/HumanController.h"
#include "features/pve/PveController.h"

namespace {

constexpr int32_t openingBattle = 1000, openingTour = 999;

// Which guides there are, and whose turn it is.
struct GuideDirector : IController {
    void init() override { view->onSkip = {this, &GuideDirector::skipGuide}; }
    void destory() override;

    // Ids are compared as text, for that is how init() gets them.
    bool isGuided(int32_t id) const { return guidedList.contains(toText(id)); }
    void saveProcess(int32_t id);
    const GuideData* firstOpen(const std::function<bool(const GuideData&)>& matches) const;
    bool readyGuide(int32_t id, bool isCmd = false, Callback<void()> callback = {});
    void initPlayerGuide();
    void takeTurn(const Ref<Guide>& guide);
    void takeTarget(engine::DisplayObject& target);
    void skipGuide();
    void endGuide();
    Guide* battleGuide() const { return current && !current->data.battleWave.empty() ? current.get() : nullptr; }

    Ref<GuideUI> view = make<GuideUI>();
    Ref<StoryController> story = make<StoryController>(view);
    std::set<std::string> guidedList;
    std::vector<GuideData> guideDatas;  // those that have not been taken in this login
    std::deque<int32_t> initPlayerGuideList{openingBattle, openingTour};
    Ref<Guide> current;
    std::vector<Ref<Guide>> waiting;  // cut into by another one; a tap on their target brings them back
};

GuideDirector& director() { return Core::createObject<GuideDirector>(); }

// "10102:10101" is sent as the two numbers 10102 and 10101, in that order.
void askForBattle(const GuideData& guide)
{
    std::vector<int32_t> waves;
    for (const std::string& wave : StringUtils::split(guide.battleWave, ':')) waves.push_back(engine::textToInt(wave));
    Alert::wait();  // a player who went elsewhere meanwhile would make another kind of battle of it
    Controller::battle().CG_GUIDE_WAVES(waves);
}

void GuideDirector::destory()
{
    // Must come before endGuide(), which would otherwise call it.
    if (current) current->curTutorCallback = {};  // its battle has gone
    endGuide();
    for (const Ref<Guide>& guide : std::exchange(waiting, {})) guide->end();
    guidedList.clear();
    guideDatas.clear();
    initPlayerGuideList = {openingBattle, openingTour};
}

// Runs at every step of a guide, but only the first insertion of an id is sent on.
void GuideDirector::saveProcess(int32_t id)
{
    if (!guidedList.insert(toText(id)).second) return;
    LoginCGMessage::CG_FLAG_UPDATE(toText(id));
    Analytics::onEventLabel("引导完成", toText(id));
}

// Takes the first match in file order. The result points into guideDatas and is void once
// readyGuide() has erased the entry, so pass on its id and not the pointer.
const GuideData* GuideDirector::firstOpen(const std::function<bool(const GuideData&)>& matches) const
{
    const auto found = std::ranges::find_if(guideDatas, [&](const GuideData& one) { return !isGuided(one.id) && matches(one); });
    return found == guideDatas.end() ? nullptr : &*found;
}

// Starts a guide by its id. The entry leaves guideDatas even if the guide turns out to be
// completed, so a second call for the same id fails until init() decodes the file again.
bool GuideDirector::readyGuide(int32_t id, bool isCmd, Callback<void()> callback)
{
    const auto found = std::ranges::find(guideDatas, id, &GuideData::id);
    if (found == guideDatas.end()) {
        Analytics::reportError("guide.readyGuide", "not find guideID equal " + toText(id));
        return false;
    }
    const auto guide = make<Guide>(std::move(*found), view, story);
    guideDatas.erase(found);
    if (isGuided(id) && !isCmd) return false;

    // A guide counts as completed from its first step on, not from its end.
    guide->onStep = [this, id] { saveProcess(id); };
    guide->onTarget = {this, &GuideDirector::takeTarget};
    // A tap on the target of a waiting guide makes that one current again; for the current guide
    // takeTurn() returns at once.
    guide->onTap = [this](Guide& tapped) { takeTurn(&tapped); };
    guide->onEnd = {this, &GuideDirector::endGuide};
    // Taken away before takeTurn(), which would call it and let a paused battle go on. The new
    // guide carries it along with its own callback, so both are released together.
    const Callback<void()> inherited = current ? std::exchange(current->curTutorCallback, {}) : nullptr;
    takeTurn(guide);
    if (inherited || callback)
        guide->curTutorCallback = [=] {
            inherited();
            callback();
        };
    // takeTurn() has made the new guide current, so this asks about that one.
    if (battleGuide()) {
        askForBattle(guide->data);
    } else {
        View::Any::talkBox().close();
        Log::info("开始引导:" + toText(id));
        guide->start();
    }
    return true;
}

// Begins the next opening guide that is still open. Each call takes one id off the list, so the
// call to itself comes to an end.
void GuideDirector::initPlayerGuide()
{
    std::erase_if(initPlayerGuideList, [this](int32_t id) { return isGuided(id); });
    if (initPlayerGuideList.empty()) return;
    Alert::close();
    const int32_t id = initPlayerGuideList.front();
    initPlayerGuideList.pop_front();
    const bool begins = readyGuide(id);
    // Nothing was decoded, so nothing may be recorded as completed either.
    if (!begins && guideDatas.empty()) return;
    // Recorded whether it began or is absent from the file; in the second case the next call goes
    // on to the tour.
    if (id == openingBattle) saveProcess(id);
    if (!begins) initPlayerGuide();  // the file begins with the tour
}

// The one before leaves the stage. It lasts only if it waits for a tap; who waited for it is not left waiting.
void GuideDirector::takeTurn(const Ref<Guide>& guide)
{
    if (guide == current) return;
    std::erase(waiting, guide);
    const Ref<Guide> before = std::exchange(current, guide);
    story->clear();
    if (!before) return;
    // Order matters: the guide stands back first, is then asked whether it still has a target, and
    // its callback comes last, when current and waiting are already settled.
    before->standBack();
    if (before->target()) waiting.push_back(before);
    before->runCallback();
}

// A target serves one guide.
void GuideDirector::takeTarget(engine::DisplayObject& target)
{
    for (const Ref<Guide>& guide : waiting)
        if (guide->target() == &target) guide->end();
}

void GuideDirector::skipGuide()
{
    if (current) Analytics::onEventLabel("引导跳过", toText(current->data.id));
    endGuide();
}

// Clears current before anything else is told, so a callback that readies another guide finds the
// place free. The local reference keeps the ended guide alive until its callback has returned.
void GuideDirector::endGuide()
{
    story->clear();
    const Ref<Guide> ended = std::exchange(current, nullptr);
    if (!ended) return;
    ended->end();
    Log::info("引导结束了");
    ended->runCallback();  // last, for it may start the next guide
}

void startFirst(const std::function<bool(const GuideData&)>& matches)
{
    if (const GuideData* guide = director().firstOpen(matches)) director().readyGuide(guide->id);
}

}  // namespace

// On a reconnect a guide under way is kept as it is. Otherwise the file is decoded afresh, which
// brings back guides already taken; the completed ones among them are held off by guidedList.
void GuideManager::init(const std::string& guidedStr)
{
    GuideDirector& guides = director();
    if (!Resource::guide) return Analytics::reportError("guide.initError", "not find guide.xml");
    if (Data::isBackLogin() && guides.current) {
        if (guides.battleGuide() && !BattleScreen::current()) askForBattle(guides.current->data);  // lost with the connection
        return;
    }
    if (!Data::isBackLogin()) guides.guidedList.clear();
    for (const std::string& id : StringUtils::split(guidedStr, ',')) guides.guidedList.insert(id);
    guides.guideDatas = decodeGuide(Resource::guide);
    // Only a company at level 1 without experience gets the opening guides.
    if (Controller::human().level() != 1 || Controller::human().exp() != 0) guides.initPlayerGuideList.clear();
    if (!BattleScreen::current()) guides.initPlayerGuide();  // or at the end of the one whose guide was skipped
}

void GuideManager::checkTask(int32_t id)
{
    startFirst([=](const GuideData& guide) { return guide.task != 0 && guide.task == id; });
}

void GuideManager::checkLevel(int32_t level)
{
    // A guide for level 5 starts at level 5 or 6 and no longer at 7, so a missed one is not made
    // up for much later.
    startFirst([=](const GuideData& guide) { return guide.level > 0 && level >= guide.level && level - guide.level <= 1; });
}

void GuideManager::checkCharterStage(int32_t chapter, int32_t stage)
{
    // Guides with a wave are left to checkWave().
    startFirst([=](const GuideData& guide) { return guide.wave == 0 && guide.chapter == chapter && guide.mission == stage; });
}

bool GuideManager::checkWave(std::string_view opp, int32_t wave, Callback<void()> callback)
{
    const PveController& pve = Controller::pve();
    if (Controller::battle().battleType != BattleConst::TYPE_PVE) return false;
    // The battle must be for the very stage and chapter that pve holds as current, since the
    // search below goes by those.
    if (pve.stageId != pve.stageCur || pve.chapterId() != pve.chapterCur) return false;
    const GuideData* guide = director().firstOpen([&](const GuideData& one) {
        return one.chapter == pve.chapterCur && one.mission == pve.stageCur && one.wave == wave && one.opp == opp;
    });
    return guide && director().readyGuide(guide->id, false, std::move(callback));
}

// For END the callback is called in any case, at once or after the closing story. For other
// moments, true means that the callback is kept in the guide and the battle has to wait.
bool GuideManager::checkBattleGuide(std::string_view opp, Callback<void()> callback, int32_t globalPos)
{
    const Ref<Guide> guide = director().battleGuide();
    if (opp == END) {
        const auto finish = [callback] {
            callback();
            guideBattleEnd();
        };
        if (!guide || guide->data.endStory.empty() || !MemoryModeManager::PLAYSTORY()) {
            finish();
            return false;
        }
        guide->curTutorCallback = finish;
        // After the story onEnd leads to endGuide(), which runs finish: the battle's callback
        // first, then guideBattleEnd(), whose own endGuide() finds no current guide any more.
        guide->playStory(guide->data.endStory, guide->onEnd);
        return true;
    }
    // A callback still kept means that an earlier pause is not over; it must not be overwritten.
    if (!guide || guide->curTutorCallback) return false;
    if (opp == BEGIN && !guide->data.preStory.empty() && MemoryModeManager::PLAYSTORY()) {
        guide->curTutorCallback = std::move(callback);
        guide->playStory(guide->data.preStory, {guide, &Guide::runCallback});
    } else if (opp == SUPERSKILL && guide->isNextTarget("BattleHead", globalPos)) {
        // Set before nextTutor(), since a step may release it during that very call.
        guide->curTutorCallback = std::move(callback);
        guide->nextTutor();
    }
    return bool(guide->curTutorCallback);  // a step that has failed at once must not pause the battle
}

void GuideManager::guideBattleEnd()
{
    // Frees the place first, or the next opening guide would push this one aside as if it still
    // ran.
    endGuide();
    View::Any::mainScene().show();
    director().initPlayerGuide();
}

bool GuideManager::isExistGuide()
{
    const GuideDirector& guides = director();
    // Waiting guides are asked one by one, as a target may have gone since they were put there.
    return (guides.current && guides.current->target()) || std::ranges::any_of(guides.waiting, &Guide::target);
}

bool GuideManager::readyGuide(int32_t id, bool isCmd) { return director().readyGuide(id, isCmd); }

void GuideManager::endGuide() { director().endGuide(); }

void GuideManager::readyStory(const std::string& id, Callback<void()> callback)
{
    if (const Ref<Guide> guide = director().current; guide && !callback) return guide->interlude(id);
    director().story->readyStory(id, std::move(callback));
}
