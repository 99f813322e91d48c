#pragma once

// The controls of the drawn gamepad.

#include <array>

#include "core/Base.h"

/// Shows whether its key is pressed. While keys are repaired one by one, a click asks for the real control.
class TestControllerButton : public Button {
 public:
  /// `name`: its pictures without folder and state. `asked`: what the question shows, if not the button itself.
  TestControllerButton(int keyCode, std::string name, Size size, std::string asked = "")
      : keyCode_(keyCode), name_(std::move(name)), asked_(std::move(asked)), size_(size) {}
  bool init() override;

  int getKeyCode() const { return keyCode_; }
  void setPress() { setHighlighted(true); }
  void setNormal() { setHighlighted(false); }
  /// The pad has sent this key.
  virtual void show(const Controller& pad, bool pressed);
  /// The pad whose keys are repaired; without one it can't be chosen.
  void setSelectedController(Controller* pad);

 protected:
  virtual void loadLook();
  virtual Node* makePicture() const;
  /// The first step that the question asks for.
  virtual size_t stepIndex() const;

 private:
  const int keyCode_;
  const std::string name_, asked_;
  const Size size_;
  RefPtr<Controller> selectedController_;
};

/// A trigger: pressed for as long as it is pulled at all.
class TestControllerAxis : public TestControllerButton {
 public:
  using TestControllerButton::TestControllerButton;
  void show(const Controller& pad, bool) override;
};

/// A stick: its knob shows where it is pushed, its pressed look its button.
class TestControllerJoystick : public TestControllerButton {
 public:
  TestControllerJoystick(int yAxis, int button);

  /// Each axis from -1 to 1.
  void setMovePosition(Point push);
  Point getMovePosition() const { return push_; }

 private:
  void loadLook() override;
  Node* makePicture() const override;
  size_t stepIndex() const override;

  const int yAxis_;
  Node* knob_ = nullptr;
  Point push_;
};

/// The cross, with a button for each direction.
class TestControllerDpad : public ImageView {
 public:
  bool init() override;
  const std::array<TestControllerButton*, 4>& getDirections() const { return directions_; }

 private:
  std::array<TestControllerButton*, 4> directions_{};
};
