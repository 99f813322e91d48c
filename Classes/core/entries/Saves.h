#pragma once

// What others ask of the cloud saves.

#include "core/Screens.h"
#include "protocol/WebProtocol2.h"

namespace screens {

/// `SaveScene`, on this serial if one is given.
inline Entry<void(int game, std::optional<int> serial)> openSaves("openSaves");
/// `SaveMarketScene`
inline Entry<void(const ptc::get_gameinfo::response::game& game)> openSaveMarket("openSaveMarket");
/// `SaveMarketScene`, on this offer.
inline Entry<void(int game, int chargePoint)> openSaveMarketAt("openSaveMarketAt");

}  // namespace screens
