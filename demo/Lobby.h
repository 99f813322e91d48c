#pragma once

#include "demo/State.h"
#include "streaming/demo/Scenery.h"

namespace demo {

/// The service's games, regions and players.
DiriziDara::demo::Scenery sceneryOf(const State& state);
/// Makes a lobby with these, and links the service to it.
std::shared_ptr<DiriziDara::DemoService> openLobby(State& state);
/// Tells the lobby how others see the user, if that has changed.
void introduceUser(const State& state);

}  // namespace demo
