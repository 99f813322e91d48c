#pragma once

#include "core/Base.h"

class GameSceneParam;
class ObserveMenuImpl;

/// The watcher's menu: an eye, under which any key or touch unfolds a panel.
class ObserveMenu : public Layout {
 public:
  static ObserveMenu* create(GameSceneParam* session) { return make<ObserveMenu>(session); }
  explicit ObserveMenu(GameSceneParam* session) : session_(session) {}
  bool init() override;

  /// Whether the panel is open.
  bool WhetherStarting() const;

 private:
  void listenToInput();
  void released(int key);
  void unfold();

  GameSceneParam* const session_;
  ImageView* eye_ = nullptr;
  ObserveMenuImpl* panel_ = nullptr;  // the last one that was open
  int lastPressed_ = 0;               // of keyboard or gamepad; the release of an earlier one does nothing
};
