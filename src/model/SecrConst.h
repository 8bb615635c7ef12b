#pragma once
#include <cstdint>
#include <string>

#include "engine/base/Value.h"

// What is known of a secretary: the keys of its property map, and part of the server's protocol.
namespace SecrConst {
inline constexpr int32_t ID = 200;        // a Long
inline constexpr int32_t SECRTYPE = 201;  // 0 to 5
inline constexpr int32_t NAME = 202;
inline constexpr int32_t ICON = 203;
inline constexpr int32_t CARD = 204;   // the name of its art
inline constexpr int32_t ITEMS = 205;  // in its equipment slots
inline constexpr int32_t FRAGS = 206;  // its fragments, with where to obtain them
inline constexpr int32_t TMPID = 207;
inline constexpr int32_t JOBNEEDMONEYCNT = 208;  // gold to recruit it
inline constexpr int32_t LOCATE = 209;           // 0 to 5 in a party, -1 outside
inline constexpr int32_t DESC = 210;
inline constexpr int32_t INITSTAR = 211;
inline constexpr int32_t INITLEVEL = 212;
inline constexpr int32_t INITQUALITY = 213;
inline constexpr int32_t MAXSTAR = 214;
inline constexpr int32_t MAXQUALITY = 215;

inline constexpr int32_t EXP = 5092;
inline constexpr int32_t LEVEL = 5093;
inline constexpr int32_t LEVEL_NEED_EXP = 5094;
inline constexpr int32_t BATTLE_POWER = 5103;
inline constexpr int32_t QUALITY = 5104;  // 0 to 10
inline constexpr int32_t STAR = 5105;
inline constexpr int32_t JOB_STATUS = 5106;      // one of the three below
inline constexpr int32_t JOB_NEED_FRAGS = 5107;  // fragments to recruit it, or for its next star
inline constexpr int32_t OWN_FRAGS = 5108;

inline constexpr int32_t NO_HAVE_SECR = 1;
inline constexpr int32_t CAN_HAVE_SECR = 2;  // there are fragments enough
inline constexpr int32_t HAVE_SECR = 3;

// What an equipment slot says: its item is in, can be put in now, is missing, can be made now, can't be made yet.
inline constexpr int32_t SCTYPE_0 = 0;
inline constexpr int32_t SCTYPE_1 = 1;
inline constexpr int32_t SCTYPE_2 = 2;
inline constexpr int32_t SCTYPE_3 = 3;
inline constexpr int32_t SCTYPE_4 = 4;
inline constexpr int32_t SCTYPE_5 = 5;
constexpr bool canBeFilled(int32_t sctype) { return sctype == SCTYPE_1 || sctype == SCTYPE_3; }
constexpr bool isLacking(int32_t sctype) { return sctype == SCTYPE_2 || sctype == SCTYPE_4; }

// A quality is a colour with a grade: green, green +1, blue, blue +1, ...
std::string getFaceNameLevelByquality(int32_t quality);  // the grade: "+1", or ""
std::string getSecrName(const std::string& name, int32_t quality);
std::string getSecrName(const engine::Value& secretary);  // of the store
std::string getQualityDesc(int32_t quality);              // the colour's word, "" for white
int32_t getFaceBorderResByQuality(int32_t quality);       // 0 to 4: which border a head or card wears
std::string getSecrFaceBaseRes(int32_t quality);          // the texture behind a head
}  // namespace SecrConst
