#pragma once

#include "core/Events.h"

class Dialog;

namespace events {

inline constexpr EventOf<Dialog*> DIALOG_ENTER_EVENT{"DIALOG_ENTER_EVENT"};
inline constexpr EventOf<Dialog*> DIALOG_EXIT_EVENT{"DIALOG_EXIT_EVENT"};
inline constexpr EventOf<> WEBVIEW_EXIT_BECAUSE_DIALOG{"WEBVIEW_EXIT_BECAUSE_DIALOG"};
/// The user has changed between touch and keys.
inline constexpr EventOf<> USER_CONTROLLER_CHANGE_ACTION{"USER_CONTROLLER_CHANGE_ACTION"};
/// heldDevice() has changed.
inline constexpr EventOf<> HELD_DEVICE_CHANGED{"HELD_DEVICE_CHANGED"};
/// The item of a menu that has the focus now.
inline constexpr EventOf<Widget*> GAME_MENU_UPDATE_STATUS{"GAME_MENU_UPDATE_STATUS"};

}  // namespace events
