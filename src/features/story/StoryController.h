#pragma once
#include "features/story/StoryStage.h"

// Loads a story with its art, and hands its actions to the stage one after another.
class StoryController : public engine::Object {
public:
    explicit StoryController(Ref<StoryStage> stage) : stage_(std::move(stage)) {}

    // The callback comes once: after the last action, when another story takes this one's place, or in a moment
    // when stories are off or the file cannot be had.
    void readyStory(const std::string& id, Callback<void()> callback);
    void play(const Xml& story, Callback<void()> callback);  // the same for one that is at hand
    void clear();                                            // ends it without its callback

private:
    Callback<void()> takeOver(Callback<void()> callback);  // answers that of the story before
    Callback<void()> whileCurrent(void (StoryController::*step)());
    void load(const std::string& id);
    void loadFailed(const std::string& url);
    void passOver();
    void decode(const Xml& story);
    void loadEffects();
    void begin();
    void nextAction();
    void end();

    Ref<StoryStage> stage_;
    std::map<std::string, Xml> storyDict_;
    StoryData curStoryData_;
    size_t nextAction_ = 0;
    Callback<void()> playCompleteCallback_;
    int request_ = 0;  // tells the loads of this story from those of earlier ones
    bool isActionDue_ = false, isLooping_ = false;
    engine::Timer passingOver_;
};
