#pragma once

#include "core/Base.h"

class GameSceneParam;
class GMenu;

/// The watcher's menu: an eye, under which any key or touch unfolds a panel.
class ObserveMenu : public Layout {
 public:
  static ObserveMenu* create(GameSceneParam* session) { return make<ObserveMenu>(session); }
  explicit ObserveMenu(GameSceneParam* session) : session_(session) {}
  bool init() override;

  /// Whether the panel is open.
  bool WhetherStarting() const { return open_; }
  void GoOut();
  void ComeBack();

 private:
  void addPanel();
  void ResetMenuItem();
  void listenToInput();
  void pressed(int key) { heldKey_ = key; }
  void released(int key);

  GameSceneParam* const session_;
  ImageView* eye_ = nullptr;
  Layout* panel_ = nullptr;
  GMenu* list_ = nullptr;
  bool open_ = false;
  int heldKey_ = KEY_NONE;  // the last one pressed, on keyboard or gamepad
};
