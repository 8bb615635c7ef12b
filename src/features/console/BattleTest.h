#pragma once
#include "core/names.h"

class BattleMainNew;
class Fighter;

// The battle harness: what the remote log may ask after the word "battle". Answers go back there.
namespace BattleTest {

void cmdHandle(std::vector<std::string> words);
std::string toFighterString(const Fighter* fighter, const std::string& type = "all");  // or "base", "buff", "skill"
BattleMainNew& battleMainNew();

}  // namespace BattleTest
