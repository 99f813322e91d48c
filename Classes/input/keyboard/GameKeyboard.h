#pragma once

#include "input/keyboard/GameKey.h"
#include "ui/dialog/Dialog.h"

class GameSceneParam;

/// A PC keyboard above the game. Its keys raise the engine's key events, which go to the game like a real keyboard's.
class GameKeyboard : public Dialog {
 public:
  /// The session outlives it.
  static GameKeyboard* create(Node* scene, GameSceneParam* session) { return make<GameKeyboard>(scene, session); }
  GameKeyboard(Node* scene, GameSceneParam* session) : Dialog(scene), session_(session) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// From the foot of the screen to its top, or back.
  void MovePosition();

 private:
  void addTopRow();
  void addKeys();
  void linkFocus();
  void listenToKeysAndPads();
  void padKeyReleased(int key);
  void turnPage(int step);
  void pressFocused();
  void releaseHeld();
  void holdBackspace(bool held);
  void followInputViews();

  GameSceneParam* const session_;
  Layout* panel_ = nullptr;
  std::vector<GameKey*> keys_;
  std::vector<Button*> modeKeys_;
  Button *move_ = nullptr, *close_ = nullptr;
  Layout* hint_ = nullptr;
  GameKey* heldKey_ = nullptr;  // by Enter or A
  int mode_ = GameKey::LOWER_CASE;
  int shownZOrder_ = 0;
  bool atTop_ = false;
  bool backspaceHeld_ = false;
};
