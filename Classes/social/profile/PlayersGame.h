#pragma once

#include "core/Base.h"
#include "streaming/LobbyRecords.h"

/// Keeps up with what a player plays, and leads into it when their state is clicked: to watch, or into the room.
class PlayersGame : public Node {
 public:
  /// The function gives the player's name.
  PlayersGame(int account, std::function<std::string()> name) : account_(account), name_(std::move(name)) {}
  bool init() override;

 private:
  void tryToJoinMutipleGaming(const DiriziDara::NlsRoomInfo& answer);
  void tryToObserverSingleGaming() const;

  const int account_;
  const std::function<std::string()> name_;
  DiriziDara::NLSAccountStatus::GameStatus playing_;
};
