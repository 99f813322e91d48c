#pragma once

#include "pay/Price.h"

/// Sells play time inside a game, or on the way into one: the choice, the purchase and all that may come of it.
void GameBuyDialog(const ChargePoints& offers, bool svipOnly, bool giftAllowed, bool fluxerTitle);
