#pragma once
#include <cstdint>

// What the client knows of its screen, and the player's choice of sound.
namespace Global {

inline constexpr int32_t FULL_WIDTH = 640, FULL_HEIGHT = 1136;  // points that layouts are made for
inline int32_t WIN_WIDTH = 640, WIN_HEIGHT = 1136;              // the same, widened or lengthened to the device's shape
inline int32_t DEVICE_WIDTH = 640, DEVICE_HEIGHT = 1136;        // pixels
inline double RATE_H = 1;                                       // DEVICE_HEIGHT / 1136

// The backgrounds of the campaign map.
inline constexpr int32_t STAGE_MAP_WIDTH = 900;
inline constexpr double MAP_BG_SCALE_X = 1.109375, MAP_BG_SCALE_Y = 1.109375;

bool isSound();  // on until the player says otherwise
void isSound(bool isOn);

}  // namespace Global
