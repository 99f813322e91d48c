#pragma once

#include "ingame/dialogs/GameDialog.h"

/// Explains how a game goes on on another device, and has the lobby offer it there.
class GameMoveGameDialog : public GameDialog {
 public:
  static GameMoveGameDialog* create(Node* parent) { return make<GameMoveGameDialog>(parent); }
  explicit GameMoveGameDialog(Node* parent) : GameDialog(parent) {}
  bool init() override;

 private:
  void move();
};
