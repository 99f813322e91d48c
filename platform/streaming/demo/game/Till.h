#pragma once

#include <functional>

namespace DiriziDara::demo {

/// What a game server asks of the web service, which keeps the money. From the game's thread. As it starts out, all is
/// free.
struct Till {
  /// Of the game, or with the id of a serial's offer above 0 of that serial.
  std::function<int(int game, int offer)> trialSeconds = [](int, int) { return 600; };
  /// False: the user can't pay.
  std::function<bool(int game)> payCoin = [](int) { return true; };
  std::function<bool(int game, int item)> payItem = [](int, int) { return true; };
  /// The user has bought what he tries.
  std::function<bool(int game, int offer)> owns = [](int, int) { return false; };
  std::function<void(int game, int seconds)> keepVideo = [](int, int) {};
  /// A game has ended for the user, who had a seat in it.
  std::function<void(int game)> notePlayed = [](int) {};
  /// The same, of a game that keeps saves. The serial is below 1 when he has named none.
  std::function<void(int game, int serial, int secondsPlayed)> keepSave = [](int, int, int) {};
};

}  // namespace DiriziDara::demo
