#pragma once

#include "input/virtual/GameControlWidgetState.h"

/// Pressed while a finger is on it, or slides on from it.
class GameControllerButton : public GameControlWidgetState {
 public:
  using GameControlWidgetState::GameControlWidgetState;
  /// The pressed look without a finger.
  void setLit(bool lit);

 protected:
  void fingerLanded(Point) override { reportPress(object_, true); }
  void fingerLifted() override { reportPress(object_, false); }
  void updateLook() override;

  const GameControllerDef::OBJECT object_ = GameControllerDef::objectNamed(item().name);
  bool lit_ = false;
};

/// Stays pressed from one tap to the next.
class GameControllerSwitch : public GameControlWidgetState {
 public:
  using GameControlWidgetState::GameControlWidgetState;
  void turn(bool on);

 protected:
  void fingerLanded(Point) override;
  void updateLook() override { show(this, on_ ? "press" : "normal"); }

 private:
  bool on_ = false;
};

/// A knob that is pushed up a track, and springs back.
class GameControllerTrigger : public GameControlWidgetState {
 public:
  using GameControlWidgetState::GameControlWidgetState;
  bool init() override;

 protected:
  void fingerLanded(Point point) override;
  void fingerMoved(Point point) override;
  void fingerLifted() override { push(0); }
  void updateLook() override;

 private:
  void push(float value);

  ImageView* knob_ = nullptr;
};

class GameControllerImage : public GameControlWidgetState {
 public:
  using GameControlWidgetState::GameControlWidgetState;

 protected:
  void updateLook() override { show(this, "normal"); }
};
