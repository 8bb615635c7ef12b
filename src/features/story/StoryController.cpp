/*
 * Runs one story at a time: takes its XML from the cache, the caller or a download, loads card art
 * and then effect art, dresses the stage and feeds it the actions in order. A start goes through
 * takeOver(), which stops the story before and hands back its callback. clear() raises request_,
 * and the steps that wait for loads compare their own number with it, so late answers for a
 * dropped story leave the new one alone.
 */
#include "features/story/StoryController.h"

#include "core/figure/CardManager.h"
#include "core/figure/SkeletonManager.h"
#include "core/load/LoadManager.h"
#include "core/res/URLConst.h"
#include "features/platform/Analytics.h"
#include "features/platform/MemoryModeManager.h"

namespace {

constexpr double passOverMs = 50;

// An id becomes part of a path.
bool isStoryId(std::string_view id)
{
    return !id.empty() && std::ranges::all_of(id, [](unsigned char c) { return c < 128 && (std::isalnum(c) || c == '_'); });
}

}  // namespace

void StoryController::readyStory(const std::string& id, Callback<void()> callback)
{
    const Callback<void()> interrupted = takeOver(std::move(callback));
    if (!MemoryModeManager::PLAYSTORY())
        passOver();
    else if (storyDict_.contains(id))
        decode(storyDict_[id]);
    else
        load(id);
    interrupted();  // last, for it may ask for yet another story
}

void StoryController::play(const Xml& story, Callback<void()> callback)
{
    const Callback<void()> interrupted = takeOver(std::move(callback));
    decode(story);
    interrupted();
}

void StoryController::clear()
{
    ++request_;
    isActionDue_ = false;
    passingOver_.stop();
    playCompleteCallback_ = {};
    curStoryData_ = {};
    stage_->clear();
}

Callback<void()> StoryController::takeOver(Callback<void()> callback)
{
    // Copied before clear() empties it; the new callback goes in afterwards, or clear() would wipe
    // it too.
    Callback<void()> before = playCompleteCallback_;
    clear();
    playCompleteCallback_ = std::move(callback);
    return before;
}

Callback<void()> StoryController::whileCurrent(void (StoryController::*step)())
{
    return {this, [this, step, request = request_] {
                if (request == request_) (this->*step)();
            }};
}

void StoryController::load(const std::string& id)
{
    const std::string url = URLConst::getStory(id);
    if (!isStoryId(id)) return loadFailed(url);
    const auto loaded = [this, id, request = request_](FileItem& file) {
        // Cached even when another story has taken over meanwhile, so a later request for this id
        // needs no download.
        storyDict_[id] = file.xml;
        if (request == request_) decode(file.xml);
    };
    const auto failed = [this, url, request = request_] {
        if (request == request_) loadFailed(url);
    };
    LoadManager::Instance().loadFile(url, {this, loaded}, {}, {this, failed});
}

void StoryController::loadFailed(const std::string& url)
{
    Analytics::reportError("story", url + " load error");
    passOver();
}

// Goes through the timer, so the callback comes after readyStory() has returned, and clear() can
// still call it off.
void StoryController::passOver() { passingOver_.once(passOverMs, {this, &StoryController::end}); }

void StoryController::decode(const Xml& story)
{
    curStoryData_ = StoryData::decode(story);
    nextAction_ = 0;
    const std::vector<std::string> cards = curStoryData_.loadCardRes;  // the story may be over before the call is
    CardManager::loadCards(cards, true, whileCurrent(&StoryController::loadEffects));
}

void StoryController::loadEffects()
{
    const std::vector<std::string> effects = curStoryData_.loadEffRes;
    if (effects.empty()) return begin();
    SkeletonManager::loadRes(effects, whileCurrent(&StoryController::begin));
}

void StoryController::begin()
{
    for (const Xml& element : curStoryData_.uiList) stage_->setUIByXml(element);
    stage_->switchStoryUI(curStoryData_);
    stage_->showCurtain();
    nextAction();
}

// Actions that end at once report back into this function: they take turns in its loop, however many they are.
void StoryController::nextAction()
{
    isActionDue_ = true;
    // The flag is already set, so a report from inside doAction() gives the running loop another
    // round. An action that ends later finds no loop and starts one.
    if (std::exchange(isLooping_, true)) return;
    engine::Finally done([this] { isLooping_ = false; });
    while (std::exchange(isActionDue_, false)) {
        // With 2 actions nextAction_ goes 0, 1, 2 and the third round ends the story; an empty
        // list ends it in the first.
        if (nextAction_ < curStoryData_.actions.size())
            stage_->doAction(std::move(curStoryData_.actions[nextAction_++]), {this, &StoryController::nextAction});
        else
            end();
    }
}

// The state is cleared before the callback runs, so the callback may start another story, even
// from within the loop of nextAction().
void StoryController::end() { takeOver({})(); }
