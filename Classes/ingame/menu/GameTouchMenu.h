#pragma once

#include "core/Base.h"

class GameSceneParam;

/// The way to the menus for who has no keys: a button that shows after a touch, or beside the on-screen controller.
class GameTouchMenu : public Layout {
 public:
  enum MenuMode { besideController, dialogOpen, briefly, hidden };

  /// Null when the controller's layout, which says how opaque the button is, can't be read.
  static GameTouchMenu* create(GameSceneParam* session) { return make<GameTouchMenu>(session); }
  explicit GameTouchMenu(GameSceneParam* session) : session_(session) {}
  bool init() override;

  void setMenuMode(MenuMode mode);

 private:
  void touched();
  void openDialog();
  void setOpacityPercent(float percent);
  void highlight(bool on);
  void blink();
  void OnDismiss();

  GameSceneParam* const session_;
  ImageView* button_ = nullptr;
  ImageView* highlighted_ = nullptr;
  MenuMode mode_ = hidden;
  bool controllerEditing_ = false;
  uint8_t opacity_ = 255;
};
