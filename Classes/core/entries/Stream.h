#pragma once

// What others ask of the running game. Requests to it are events: see core/events/Stream.h.

#include "core/Screens.h"

class GameSceneParam;

namespace screens {

/// Pushes the game scene with a copy of the record. Its kind is ScreenKind::game.
inline Entry<void(const GameSceneParam& session)> openGame("openGame");
/// The record of the game scene that is on the stack; null without one.
inline Entry<GameSceneParam*()> runningSession("runningSession");

}  // namespace screens
