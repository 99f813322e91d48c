#pragma once

// What others ask of the menus inside a game.

#include "core/Screens.h"

namespace screens {

/// Volumes, speaker and microphone; also outside a game.
inline Entry<void()> showAudioSettings("showAudioSettings");

}  // namespace screens
