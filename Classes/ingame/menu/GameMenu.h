#pragma once

#include "ui/dialog/Dialog.h"

class GameSceneParam;

/// The panel that slides in over the running game with what the player can do. A request to close while it slides out
/// brings it back.
class GameMenu : public Dialog {
 public:
  static GameMenu* create(Node* parent, GameSceneParam* session) { return make<GameMenu>(parent, session); }
  GameMenu(Node* parent, GameSceneParam* session) : Dialog(parent), session_(session) {}
  bool init() override;
  void onEnter() override;

 private:
  void addHeader(Node* panel);
  /// Whether the menu goes now.
  bool closeRequested();
  bool isAnotherDialogOpen() const;

  GameSceneParam* const session_;
  bool slidingOut_ = false;
  bool closed_ = false;
};
