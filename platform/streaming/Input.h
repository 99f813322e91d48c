#pragma once

#include <cstdint>

/// Input as the game server takes it.
namespace DiriziDara::InputDev {

enum Action : int { kPress = 2, kRelease = 3 };

enum Mouse : int { kLeft = 512, kMiddle = 513, kRight = 514 };

struct XINPUT_GAMEPAD {
  uint32_t buttons = 0;
  uint8_t leftTrigger = 0, rightTrigger = 0;
  int16_t leftX = 0, leftY = 0, rightX = 0, rightY = 0;
};

/// One finger, in pixels of a screen of 1920 x 1080 and as a part of it.
struct TouchPointProp {
  int id = -1;
  float force = 0;
  float c1 = -1, c2 = -1, c3 = -1;
  int x = 0, y = 0;
  float relativeX = 0, relativeY = 0;
};

}  // namespace DiriziDara::InputDev
