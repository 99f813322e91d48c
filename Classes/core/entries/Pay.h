#pragma once

// What others ask of purchases and recharging.

#include "core/Screens.h"

namespace screens {

inline Entry<void(bool svipFirst)> showBuyVip("showBuyVip");

}  // namespace screens
