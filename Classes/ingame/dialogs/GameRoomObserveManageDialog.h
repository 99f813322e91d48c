#pragma once

#include "ingame/dialogs/GameRoomDialog.h"

/// The room for who watches its game, with the way to a seat.
class GameRoomObserveManageDialog : public GameRoomDialog {
 public:
  static GameRoomObserveManageDialog* create(Node* parent, GameSceneParam* session) {
    return make<GameRoomObserveManageDialog>(parent, session);
  }
  GameRoomObserveManageDialog(Node* parent, GameSceneParam* session) : GameRoomDialog(parent, session) {}
  bool init() override;

 private:
  void join();
};
