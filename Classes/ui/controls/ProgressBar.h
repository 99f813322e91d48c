#pragma once

#include "core/Base.h"

/// A slider from 0 to 100. The user drags its ball, or moves it by 10 with the left and right keys while the bar has
/// the focus.
class ProgressBar : public Widget {
 public:
  using MoveFunc = std::function<void(float percent)>;

  static ProgressBar* create() { return make<ProgressBar>(); }
  bool init() override;

  void setPercent(float percent);
  float getPercent() const;
  /// What the ball looks like under a finger and with the focus.
  void setHeldBall(std::string picture) { ballHeld_ = std::move(picture); }
  /// Called when the user moves it.
  void setMoveFunc(MoveFunc function) { onMove_ = std::move(function); }

  void onPressStateChangedToNormal() override;
  void onPressStateChangedToPressed() override;

 protected:
  void onSizeChanged() override;

 private:
  void drag(TouchPhase phase);
  void step(float percent);

  std::string ballHeld_ = "vgc/game_controller_opacity_joystick_big.png";
  ImageView* ball_ = nullptr;
  ImageView* track_ = nullptr;
  ImageView* fill_ = nullptr;
  Handler<float> onMove_;
};
