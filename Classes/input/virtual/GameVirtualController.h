#pragma once

#include <optional>

#include "core/Base.h"

class GameSceneParam;

/// Holds the on-screen controller above a game, and says when it shows: a touch brings it up, a gamepad or a keyboard
/// puts it away.
class GameVirtualController : public Layout {
 public:
  /// The session outlives it.
  static GameVirtualController* create(GameSceneParam* session) { return make<GameVirtualController>(session); }
  explicit GameVirtualController(GameSceneParam* session) : session_(session) {}
  bool init() override;
  /// Keeps the session's stack of input views in step.
  void setVisible(bool visible) override;
  /// For a touch that ends above the game, and is no input of it.
  void touched();

 private:
  void useLayout(const std::optional<std::string>& name);
  void listenToEvents();
  void putAway();
  void suggestTouchMode();

  GameSceneParam* const session_;
  bool editing_ = false;
  std::optional<bool> visibleBeforeEditing_;
};
