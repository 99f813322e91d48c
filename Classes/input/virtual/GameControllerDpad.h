#pragma once

#include <array>

#include "input/virtual/GameControlWidgetState.h"

/// Four buttons under one finger; between two of them it presses both.
class GameControllerDpad : public GameControlWidgetState {
 public:
  using GameControlWidgetState::GameControlWidgetState;
  bool init() override;

 protected:
  void fingerLanded(Point point) override { fingerMoved(point); }
  void fingerMoved(Point point) override;
  void fingerLifted() override { point({}); }
  void updateLook() override;

 private:
  /// Of length 1, or 0 for none.
  void point(Point direction);

  struct Arm {
    const char* role;
    Point direction;
    ImageView* view = nullptr;
    bool pressed = false;
  };
  std::array<Arm, 4> arms_{{{"up", {0, 1}}, {"down", {0, -1}}, {"left", {-1, 0}}, {"right", {1, 0}}}};
  ImageView* centre_ = nullptr;
};
