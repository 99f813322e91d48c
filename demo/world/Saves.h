#pragma once

#include "demo/State.h"

namespace ptc {
class gameserial;
}

namespace demo {

/// The extension that is sold under this id; null when there is none.
const ptc::gameserial* serialOfOffer(int offer, const State& state);

/// The name of a known game's usual serial.
std::string usualSerial(int game, const State& state);

/// What a game leaves behind when it ends. An unknown serial stands for the game's usual one.
void keepSave(int game, int serial, int secondsPlayed, State& state);

}  // namespace demo
