#pragma once

#include "demo/State.h"

namespace demo {

/// Makes a lobby with the service's games and regions, and links the service to it.
std::shared_ptr<DiriziDara::DemoService> openLobby(State& state);
/// Tells the lobby how others see the user, if that has changed.
void introduceUser(const State& state);

}  // namespace demo
