#pragma once

#include "ingame/InGame.h"

/// The frame that the dialogs in a game share. They lie on the game's screen, and B closes them.
class GameDialog : public Dialog {
 protected:
  explicit GameDialog(Node* parent = gameScreen()) : Dialog(parent) {}

  /// The game stays as bright as it is behind a large one, and is shaded behind a small one.
  Layout* addLargeFrame(const std::string& title);
  Layout* addSmallFrame(const std::string& title);
  /// "No" closes the dialog; "yes" calls the function first.
  void addYesAndNo(Node* panel, std::function<void()> confirm);
};
