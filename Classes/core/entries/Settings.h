#pragma once

// What others ask of settings, help and diagnostics.

#include "core/Screens.h"

namespace screens {

inline Entry<void()> showHideMenu("showHideMenu");
/// Takes the place of the screen on show.
inline Entry<void()> replaceWithCheckUpdate("replaceWithCheckUpdate");

}  // namespace screens
