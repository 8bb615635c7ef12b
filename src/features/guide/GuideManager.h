#pragma once
#include "core/names.h"

// The tutorial: the game tells it what happens, and it starts the guide that the tutorial file has for that, each at most
// once for a company. docs/tutorial.md describes the file. The way back to login ends all of it, and calls nobody back.
namespace GuideManager {

inline constexpr char BEGIN[] = "before", END[] = "end", NEXT[] = "next", SUPERSKILL[] = "superSkill";  // moments of a battle

// With every login: the ids of the completed guides, joined by ",". A new company's opening begins here.
void init(const std::string& guidedStr);

void checkTask(int32_t id);  // its reward is claimed
void checkLevel(int32_t level);
void checkCharterStage(int32_t chapter, int32_t stage);

// True: the tutorial has taken over, and calls back when the battle may go on.
bool checkWave(std::string_view opp, int32_t wave, Callback<void()> callback = {});
bool checkBattleGuide(std::string_view opp, Callback<void()> callback, int32_t globalPos = -1);  // of a scripted battle
void guideBattleEnd();  // that is over, or the player has left it: on to the town and the next guide

bool isExistGuide();  // a step waits for a tap on its target

bool readyGuide(int32_t id, bool isCmd = false);                         // the console's starts a completed one too
void endGuide();                                                         // the current one, if any; who waits for it goes on
void readyStory(const std::string& id, Callback<void()> callback = {});  // without a callback, as a story of the current guide

}  // namespace GuideManager
