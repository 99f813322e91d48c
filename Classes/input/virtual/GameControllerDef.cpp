/*
 * Maps the names in layouts to objects, and objects to the engine's keys or axes, with one table
 * that both functions search from the top. The first matching row wins.
 */
#include "input/virtual/GameControllerDef.h"

#include "core/Base.h"

namespace GameControllerDef {

namespace {
// Names must be unique, objects needn't be: "rthumb" and "rs" both work the right stick's button,
// and have the same key. Buttons and axes share the last column, so callers must tell them apart
// by the object.
constexpr struct {
  const char* name;
  OBJECT object;
  int key;
} objects[] = {
    {"close", CLOSE, 0},
    {"select", SELECT, BUTTON_SELECT},
    {"start", START, BUTTON_START},
    {"dpad_up", DPAD_UP, BUTTON_DPAD_UP},
    {"dpad_down", DPAD_DOWN, BUTTON_DPAD_DOWN},
    {"dpad_left", DPAD_LEFT, BUTTON_DPAD_LEFT},
    {"dpad_right", DPAD_RIGHT, BUTTON_DPAD_RIGHT},
    {"a", A, BUTTON_A},
    {"b", B, BUTTON_B},
    {"x", X, BUTTON_X},
    {"y", Y, BUTTON_Y},
    {"lb", LB, BUTTON_LEFT_SHOULDER},
    {"rb", RB, BUTTON_RIGHT_SHOULDER},
    {"lthumb", LTHUMB, BUTTON_LEFT_THUMBSTICK},
    {"rthumb", RTHUMB, BUTTON_RIGHT_THUMBSTICK},
    {"rs", RTHUMB, BUTTON_RIGHT_THUMBSTICK},
    {"lt", LT, AXIS_LEFT_TRIGGER},
    {"rt", RT, AXIS_RIGHT_TRIGGER},
    {"lx", LX, JOYSTICK_LEFT_X},
    {"ly", LY, JOYSTICK_LEFT_Y},
    {"rx", RX, JOYSTICK_RIGHT_X},
    {"ry", RY, JOYSTICK_RIGHT_Y},
    {"pencil", PENCIL, 0},
    {"rubbish", RUBBISH, 0},
};
}  // namespace

OBJECT objectNamed(const std::string& name) {
  // The name must match exactly, capitals included; an unknown one gives NONE, for which keyOf()
  // returns 0.
  for (const auto& row : objects)
    if (name == row.name) return row.object;
  return NONE;
}

int keyOf(OBJECT object) {
  for (const auto& row : objects)
    if (object == row.object) return row.key;
  return 0;
}

}  // namespace GameControllerDef
