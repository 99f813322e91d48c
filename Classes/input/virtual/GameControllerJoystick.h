#pragma once

#include "input/virtual/GameControlWidgetState.h"

/// A stick: two axes from -1 to 1, and its button, which a second tap holds. The left one, "l", may go to the finger;
/// the right one, "r", may be steered by swipes. The controller brings it those fingers.
class GameControllerJoystick : public GameControlWidgetState {
 public:
  using GameControlWidgetState::GameControlWidgetState;
  bool init() override;
  void configure(const WidgetControlParameter& settings) override;
  LayoutItem describe() const override;

  bool isMovable() const { return movable_; }
  /// Whether it would stay in the left zone.
  bool checkOnMovable(Point center) const;
  bool checkOnMovable(Size size) const;
  /// Goes to the finger as far as it stays whole in the left zone, and back when it is dropped.
  void carryTo(Point finger);
  void steer(Point finger) { isHeld() ? fingerMoved(finger) : void(); }
  void drop() { letGo(); }

  /// The least that a swipe deflects it, from 0 to 1.
  void setThreshold(float threshold) { threshold_ = threshold; }
  void beginSwipe(Point finger) { swipedFrom_ = finger; }
  void swipe(Point finger) { swipedTo_ = finger; }
  void endSwipe() { swipedTo_ = swipedFrom_; }
  void update(float) override;

 protected:
  void fingerLanded(Point point) override;
  void fingerMoved(Point point) override;
  void fingerLifted() override;
  void updateLook() override;

 private:
  void deflect(Point value);
  void pressButton(bool pressed);

  ImageView* knob_ = nullptr;
  std::optional<Point> home_;  // while it is carried
  Point swipedFrom_;
  std::optional<Point> swipedTo_;  // nothing once the rest is reported
  float gain_ = 25;
  float threshold_ = 0.4f;
  bool movable_ = false;
  bool buttonHeld_ = false;
};
