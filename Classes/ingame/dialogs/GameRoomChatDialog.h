#pragma once

#include "ingame/dialogs/GameDialog.h"

/// Lines for the room's chat without typing: the user's own last ones, and those that the game brings.
class GameRoomChatDialog : public GameDialog {
 public:
  static GameRoomChatDialog* create(Node* parent, const GameSceneParam* session) {
    return make<GameRoomChatDialog>(parent, session);
  }
  GameRoomChatDialog(Node* parent, const GameSceneParam* session) : GameDialog(parent), session_(session) {}
  bool init() override;

  /// Has the game's lines wait in the cache.
  static void fetchAhead(Node* owner, const GameSceneParam& session);

 private:
  void addLine(const std::string& text, bool custom);
  void askForLine();

  const GameSceneParam* const session_;
  ListView* list_ = nullptr;
};
