#pragma once

// What a running game reads from the web service, and what its server charges there.

#include "demo/world/Catalogue.h"
#include "protocol/WebProtocol2.h"
#include "streaming/demo/game/Till.h"

namespace demo {

class WebService;
struct State;

/// Adds the pictures of the controls, and the paid items.
void describeSession(const Game& game, const State& state, ptc::get_gameinfo::response::game& record);

/// How `State::charges` names what its server takes for an item.
inline constexpr char inGameItem[] = "an item in a game";
/// The service must outlive the game servers' use of it.
DiriziDara::demo::Till openTill(WebService& web);

}  // namespace demo
