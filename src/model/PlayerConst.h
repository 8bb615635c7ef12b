#pragma once
#include <cstdint>
#include <string>

// A fighter's battle attributes: the keys of its attribute map, and part of the server's protocol.
// Percentages are whole percents.
namespace PlayerConst {
inline constexpr int32_t HP_MAX = 4020;
inline constexpr int32_t ATK = 4021;  // physical attack and defence
inline constexpr int32_t DEF = 4022;
inline constexpr int32_t MAG = 4023;  // magic attack and defence
inline constexpr int32_t MDF = 4024;
inline constexpr int32_t ACRI = 4025;  // critical rating, and resistance to it
inline constexpr int32_t ACRIR = 4026;
inline constexpr int32_t HIT = 4027;
inline constexpr int32_t DODGE_NEW = 4028;
inline constexpr int32_t ADM = 4029;  // physical damage and its reduction, percent
inline constexpr int32_t ADMR = 4030;
inline constexpr int32_t MDM = 4031;  // magic damage and its reduction, percent
inline constexpr int32_t MDMR = 4032;
inline constexpr int32_t HEL = 4033;   // healing done, percent
inline constexpr int32_t HELL = 4034;  // healing received, percent
inline constexpr int32_t MP_MAX = 4035;
inline constexpr int32_t MP_INIT = 4036;
inline constexpr int32_t MPI = 4037;   // energy gained from damage taken, percent
inline constexpr int32_t MPCR = 4038;  // reduction of what skills cost, percent
inline constexpr int32_t HPC = 4039;   // regained when the next wave starts
inline constexpr int32_t MPC = 4040;
inline constexpr int32_t ADMA = 4041;  // added to each hit dealt
inline constexpr int32_t MDMA = 4042;
inline constexpr int32_t ADMS = 4043;  // taken off each hit received
inline constexpr int32_t MDMS = 4044;
inline constexpr int32_t LFS = 4045;   // life steal
inline constexpr int32_t MCRI = 4046;  // added to ACRI
inline constexpr int32_t BRBP = 4047;  // damage reflected to the attacker, percent
inline constexpr int32_t BRBD = 4048;  // damage reflected to the attacker, fixed
inline constexpr int32_t CDRP = 4049;  // cooldowns, percent of their base
inline constexpr int32_t CDRD = 4050;  // added to cooldowns, ms
inline constexpr int32_t HP_INIT = 4051;

// The key of an attribute's name among the texts.
inline std::string getAttributeNameByAttributeKey(int32_t attribute) { return "attribute_key_" + std::to_string(attribute); }

// Where the account login keeps its name and credential in the local store.
inline constexpr const char* USER_CONST = "qm_usr";
inline constexpr const char* PWD_CONST = "qm_pwd";

// The login constant that says which share of its maximum health breaks a fighter's skill, percent.
inline constexpr int32_t BATTLE_HURTBREAK = 1000;
}  // namespace PlayerConst
