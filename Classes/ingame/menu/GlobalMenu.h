#pragma once

#include "core/Base.h"

class GameSceneParam;

/// Opens the in-game menu on Back, Menu, Ctrl+Alt, LB+Select, a long Start, or a request. Shows nothing itself.
class GlobalMenu : public Layout {
 public:
  static GlobalMenu* create(GameSceneParam* session) { return make<GlobalMenu>(session); }
  explicit GlobalMenu(GameSceneParam* session) : session_(session) {}
  bool init() override;

  /// A battle has no menu, only the question whether to leave it.
  void ShowMenu();

 private:
  void listenToKeys();
  void listenToGamepads();
  void showToPlayer();

  GameSceneParam* const session_;
  bool controllerEditing_ = false;
};
