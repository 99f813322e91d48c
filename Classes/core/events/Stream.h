#pragma once

#include "core/Events.h"

namespace events {

inline constexpr EventChannel GAMELAYER_EVENTCUSCOMNAME{"GAMELAYER_EVENTCUSCOMNAME"};
inline constexpr EventOf<int> GAME_STANDARD_CHANGE_BITRATE{GAMELAYER_EVENTCUSCOMNAME, "GAME_STANDARD_CHANGE_BITRATE"};

inline constexpr EventChannel GAMESCENE_EVENTCUSCOMNAME{"GAMESCENE_EVENTCUSCOMNAME"};
inline constexpr EventOf<> GAMESCENE_STANDARD_VIDEO_QUALITY{GAMESCENE_EVENTCUSCOMNAME,
                                                            "GAMESCENE_STANDARD_VIDEO_QUALITY"};

/// A menu or dialog comes or goes.
inline constexpr EventOf<bool> GAMESCENE_STANDARD_MENU_VISIBLE{"GAMESCENE_STANDARD_MENU_VISIBLE"};

// GameSceneParam has the new state.
inline constexpr EventChannel GAMESCENEPARAM_EVENTCUSCOMNAME{"GAMESCENEPARAM::EVENTCUSCOMNAME"};
inline constexpr EventOf<> VirtualJoystickVisible{GAMESCENEPARAM_EVENTCUSCOMNAME,
                                                  "GAMESCENEPARAM::VIRTUALJOYSTICKVISIBLE"};
inline constexpr EventOf<> VirtualKeyboardVisible{GAMESCENEPARAM_EVENTCUSCOMNAME,
                                                  "GAMESCENEPARAM::VIRTUALKEYBOARDVISIBLE"};
inline constexpr EventOf<> GlobalMenuVisible{GAMESCENEPARAM_EVENTCUSCOMNAME, "GAMESCENEPARAM::GLOBALMENUVISIBLE"};
inline constexpr EventOf<> InputViewStackVisible{GAMESCENEPARAM_EVENTCUSCOMNAME,
                                                 "GAMESCENEPARAM::INPUTVIEWSTACKVISIBLE"};

}  // namespace events
