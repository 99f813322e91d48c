#pragma once

#include "core/Events.h"

/// For each stick of the on-screen controller: 1 its special mode, 0 an ordinary stick, below 0 as it is.
struct StickModes {
  int touchMode;  ///< the right one is steered by swipes
  int movable;    ///< the left one goes to the finger
};

namespace events {

/// A gamepad has come, gone or changed its place.
inline constexpr EventOf<> JOYSTICKMANAGER_EVENTCUSCOMNAME{"JOYSTICKMANAGER::EVENTCUSCOMNAME"};

// --- The on-screen controller's settings

/// In percent, both.
inline constexpr EventOf<float> VIRTUAL_GAME_CONTROLLER_CHANGE_TO_OPACITY{"VIRTUAL_GAME_CONTROLLER_CHANGE_TO_OPACITY"};
inline constexpr EventOf<float> VIRTUAL_GAME_CONTROLLER_SENSITIVITY{"VIRTUAL_GAME_CONTROLLER_SENSITIVITY"};
inline constexpr EventOf<StickModes> VIRTUAL_GAME_CONTROLLER_JOYSTICK_MODE{"VIRTUAL_GAME_CONTROLLER_JOYSTICK_MODE"};
/// The game is to show the layout of this name; null: the one in use.
inline constexpr EventOf<const std::string*> VGC_MANAGEMENT_CHANGE_USE{"VGC_MANAGEMENT_CHANGE_USE"};

// --- Editing it

/// In a game, before editing begins.
inline constexpr EventOf<> VIRTUAL_GAME_CONTROLLER_ENTER_EDIT{"VIRTUAL_GAME_CONTROLLER_ENTER_EDIT"};
/// Editing begins, or goes on with nothing selected.
inline constexpr EventOf<> VIRTUAL_GAME_CONTROLLER_CHANGE_TO_WAITING_EDIT{
    "VIRTUAL_GAME_CONTROLLER_CHANGE_TO_WAITING_EDIT"};
/// Editing ends.
inline constexpr EventOf<> VIRTUAL_GAME_CONTROLLER_CHANGE_TO_NORMAL{"VIRTUAL_GAME_CONTROLLER_CHANGE_TO_NORMAL"};
inline constexpr EventOf<> VIRTUAL_GAME_CONTROLLER_CHANGE_TO_DEFAULT{"VIRTUAL_GAME_CONTROLLER_CHANGE_TO_DEFAULT"};
/// Back to the layout as it is stored.
inline constexpr EventOf<> VIRTUAL_GAME_CONTROLLER_CHANGE_TO_PREVIOUS{"VIRTUAL_GAME_CONTROLLER_CHANGE_TO_PREVIOUS"};
inline constexpr EventOf<> VIRTUAL_GAME_CONTROLLER_SAVE{"VIRTUAL_GAME_CONTROLLER_SAVE"};
/// The editor's screen closes.
inline constexpr EventOf<> VIRTUAL_GAME_CONTROLLER_EXIT{"VIRTUAL_GAME_CONTROLLER_EXIT"};
inline constexpr EventOf<> VIRTUAL_GAME_CONTROLLER_EXIT_AFTER_SAVE{"VIRTUAL_GAME_CONTROLLER_EXIT_AFTER_SAVE"};

}  // namespace events
