#pragma once

#include "core/Base.h"

/// A drawn stick: its knob shows where it is pushed, its pressed look its button.
class TestControllerJoystick : public Button {
 public:
  static TestControllerJoystick* create() { return make<TestControllerJoystick>(); }
  bool init() override;
  /// Each axis from -1 to 1.
  void setMovePosition(Point push);
  Point getMovePosition() const { return push_; }

 private:
  Node* knob_ = nullptr;
  Point push_;
};
