#pragma once

#include "core/Global.h"

// Whether the on-screen keyboard or controller has raised it, and no device that the user holds.

inline bool isFromScreenKeyboard(const Event& event) {
  return event.source == Global::NORVAKEYBOARD_NAME;
}

inline bool isFromScreenController(const Controller* controller) {
  return controller->getDeviceName() == Global::NORVAJOYSTICK_NAME;
}
