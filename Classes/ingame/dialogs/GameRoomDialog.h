#pragma once

#include "ingame/dialogs/GameDialog.h"

/// What players and watchers both see of a room.
class GameRoomDialog : public GameDialog {
 protected:
  GameRoomDialog(Node* parent, GameSceneParam* session) : GameDialog(parent), session_(session) {}

  /// A head for each seat, as it is now. A click closes the dialog behind what the function opens.
  void addSeats(Node* panel, float y, std::function<void(const GameUser&)> onClick);
  /// Gives the label of the time.
  Text* addRegionAndTime(Node* panel, float y);

  GameSceneParam* const session_;
};
