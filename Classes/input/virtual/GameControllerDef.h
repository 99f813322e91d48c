#pragma once

#include <string>

namespace GameControllerDef {

/// What a widget of the on-screen controller works.
enum OBJECT {
  NONE,
  CLOSE,
  SELECT,
  START,
  DPAD_UP,
  DPAD_DOWN,
  DPAD_LEFT,
  DPAD_RIGHT,
  A,
  B,
  X,
  Y,
  LB,
  RB,
  LTHUMB,
  RTHUMB,
  LT,
  RT,
  LX,
  LY,
  RX,
  RY,
  PENCIL,
  RUBBISH,
};
enum EVENT { PRESS, RELEASE, VALUE_CHANGE };
enum ControlState {
  PLAY,
  EDITING,  ///< the selected one
  WAITING,  ///< another one is, or none
  HIDDEN,
};

/// Where the controller is shown.
enum class Entrance { editorScreen, game };

/// By an item's name.
OBJECT objectNamed(const std::string& name);
/// The engine's key or axis; 0 when it has none.
int keyOf(OBJECT object);

/// The left stick goes to fingers that land left of this.
constexpr float leftZoneWidth = 850;

}  // namespace GameControllerDef
