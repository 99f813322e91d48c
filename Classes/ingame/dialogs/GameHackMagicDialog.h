#pragma once

#include "ingame/dialogs/GameDialog.h"
#include "streaming/GameServerRecords.h"

class GameHackMagicLast;
class LoadState;

/// The game's paid items by category. The game server says which can be used now; the game scene does the using.
class GameHackMagicDialog : public GameDialog {
 public:
  static GameHackMagicDialog* create(GameSceneParam* session) { return make<GameHackMagicDialog>(session); }
  explicit GameHackMagicDialog(GameSceneParam* session) : session_(session) {}
  bool init() override;
  void onEnter() override;

 private:
  void addLastItem(Node* panel);
  void addFoot(Node* panel);
  void ask();
  void takeFailure();
  void takeAnswer(const DiriziDara::QueryGameBusinessResult& answer);
  void focusMoved(Widget* gained);
  void listItems(int category);
  bool isUsable(const GameSceneParam::BusinessMenu& category) const;
  void use(int itemId);

  GameSceneParam* const session_;
  std::optional<DiriziDara::QueryGameBusinessResult> answer_;
  std::vector<GameSceneParam::BusinessMenu> categories_;  // as they are listed
  int listed_ = -1;                                       // whose items show
  int lastItem_ = -1;
  LoadState* state_ = nullptr;
  GameHackMagicLast* last_ = nullptr;
  ListView* categoryList_ = nullptr;
  ListView* itemList_ = nullptr;
};
