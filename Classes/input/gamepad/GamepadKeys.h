#pragma once

// What the screens that check and repair gamepads know of their keys.

#include <array>

#include "core/Base.h"

inline bool isTrigger(int key) {
  return key == AXIS_LEFT_TRIGGER || key == AXIS_RIGHT_TRIGGER;
}
inline bool isStickAxis(int key) {
  return key >= JOYSTICK_LEFT_X && key <= JOYSTICK_RIGHT_Y;
}
inline int axisValue(const Controller& pad, int axis) {
  return static_cast<int>(pad.getKeyStatus(axis).value);
}
/// Far enough to count as pressed.
bool isAxisHeld(const Controller& pad, int axis);

std::string getKeyOrJoystickName(int code);

/// A thing that the user is asked to do with the gamepad.
struct RepairStep {
  int key;
  Point push = {};  ///< of a stick, from -1 to 1
};
// clang-format off
inline constexpr std::array<RepairStep, 24> repairSteps{{
    {BUTTON_START}, {BUTTON_SELECT}, {BUTTON_LEFT_SHOULDER}, {BUTTON_RIGHT_SHOULDER},
    {AXIS_LEFT_TRIGGER}, {AXIS_RIGHT_TRIGGER},
    {BUTTON_DPAD_UP}, {BUTTON_DPAD_DOWN}, {BUTTON_DPAD_LEFT}, {BUTTON_DPAD_RIGHT},
    {BUTTON_A}, {BUTTON_B}, {BUTTON_X}, {BUTTON_Y},
    {JOYSTICK_LEFT_Y, {0, 1}}, {JOYSTICK_LEFT_Y, {0, -1}}, {JOYSTICK_LEFT_X, {-1, 0}}, {JOYSTICK_LEFT_X, {1, 0}},
    {BUTTON_LEFT_THUMBSTICK},
    {JOYSTICK_RIGHT_Y, {0, 1}}, {JOYSTICK_RIGHT_Y, {0, -1}}, {JOYSTICK_RIGHT_X, {-1, 0}}, {JOYSTICK_RIGHT_X, {1, 0}},
    {BUTTON_RIGHT_THUMBSTICK},
}};
// clang-format on
/// The first that asks for this key.
size_t stepOf(int key);
std::string askFor(size_t step);

/// The pad sent this code for the step's key. The user is told when another key had it, unless `quiet`.
void assignKey(const Controller& pad, size_t step, int sent, bool quiet = false);
