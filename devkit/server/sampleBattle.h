#pragma once
#include <span>

#include "model/stageBattle.h"

// A full arena fight: six against six with four skills each (a blow, a volley that stuns, a healing and an
// ultimate with a cut-in). With the health that it has here neither side wins within the 90 seconds.
StageBattle sampleBattle(double health = 200000);

// One unit with all its attributes and no skills.
PvePetInfoData sampleUnit(int32_t locate, double health);

// A battle with every field drawn from the bytes, mostly from the values that the rules know.
StageBattle randomBattle(std::span<const uint8_t> bytes);
