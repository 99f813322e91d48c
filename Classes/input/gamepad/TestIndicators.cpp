/*
 * Draws the controls of a gamepad, which light up with what a pad sends and, once a pad is
 * selected, open a KeyCaptureDialog on a click. The base class handles set-up and click; the stick
 * changes the look, the picture in the question and the first step through virtual methods. The
 * cross is a picture with four ordinary buttons on it.
 */
#include "input/gamepad/TestIndicators.h"

#include "input/gamepad/GamepadKeys.h"
#include "input/gamepad/KeyCaptureDialog.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

static constexpr Size large{295, 295};

bool TestControllerButton::init() {
  if (!Button::init()) return false;
  // Called from init because a virtual call in the constructor wouldn't reach the stick's
  // override.
  loadLook();
  setContentSize(size_);
  setName(getKeyOrJoystickName(keyCode_));
  // Without a pad the button takes neither focus nor touch, so the click below has a controller to
  // pass on.
  setSelectedController(nullptr);
  addClickEventListener([this](Widget*) {
    make<KeyCaptureDialog>(selectedController_.get(), stepIndex(), makePicture())->ownedBy(this)->show();
  });
  return true;
}

void TestControllerButton::loadLook() {
  loadTextures("vgc_xg/" + name_ + "_normal.png", "vgc_xg/" + name_ + "_press.png");
}

Node* TestControllerButton::makePicture() const {
  return asked_.empty() ? addPicture(nullptr, "vgc_xg/" + name_ + "_normal.png", {.size = size_})
                        : addPicture(nullptr, asked_, {.size = large * 0.85f});
}

size_t TestControllerButton::stepIndex() const {
  return stepOf(keyCode_);
}

void TestControllerButton::show(const Controller&, bool pressed) {
  pressed ? setPress() : setNormal();
}

void TestControllerButton::setSelectedController(Controller* pad) {
  selectedController_ = pad;
  FocusManager::ClearFocus(this);
  setFocusEnabled(pad != nullptr);
  setTouchEnabled(pad != nullptr);
}

void TestControllerAxis::show(const Controller& pad, bool) {
  // Goes by the axis value itself, so the bool of the event doesn't matter.
  axisValue(pad, getKeyCode()) != 0 ? setPress() : setNormal();
}

// --- Sticks

TestControllerJoystick::TestControllerJoystick(int yAxis, int button)
    : TestControllerButton(button, "", large), yAxis_(yAxis) {}

void TestControllerJoystick::loadLook() {
  loadTextures("vgc_xg/joystick_l_bg.png", "vgc_xg/joystick_l_effect.png");
  knob_ = addPicture(this, "vgc_xg/joystick_l_normal.png", {.size = large * 0.8f});
  setMovePosition({});
}

Node* TestControllerJoystick::makePicture() const {
  // KeyCaptureDialog recognises this type and moves the knob to show the direction it asks for.
  Node* stick = make<TestControllerJoystick>(yAxis_, getKeyCode());
  stick->setScale(0.85f);
  return stick;
}

size_t TestControllerJoystick::stepIndex() const {
  // The axis's step, not the button's: a direction leads the dialog to its next step, while a
  // button closes it.
  return stepOf(yAxis_);
}

void TestControllerJoystick::setMovePosition(Point push) {
  push_ = push;
  knob_->setPosition((Point{1, 1} + push * 0.75f) * (large.width / 2));
}

// --- The cross

bool TestControllerDpad::init() {
  if (!ImageView::init()) return false;
  loadTexture("vgc_xg/dpad_direction_bg.png");
  setContentSize(large);
  const auto addArm = [this](int key, const char* name, const char* asked, Point direction) {
    // The arms are cells of a 3 by 3 grid: up is {1.5, 2.5} * 98.3, about {148, 246}. The middle
    // cell stays empty.
    const Point center = (Point{1.5f, 1.5f} + direction) * (large.width / 3);
    return add(this, make<TestControllerButton>(key, name, large * (1.f / 3), asked), {center.x, center.y});
  };
  directions_ = {addArm(BUTTON_DPAD_UP, "dpad_direction_up", "vgc_xg/dpad_config_custom_up.png", {0, 1}),
                 addArm(BUTTON_DPAD_DOWN, "dpad_direction_down", "vgc_xg/dpad_config_custom_down.png", {0, -1}),
                 addArm(BUTTON_DPAD_LEFT, "dpad_direction_left", "vgc_xg/dpad_config_custom_left.png", {-1, 0}),
                 addArm(BUTTON_DPAD_RIGHT, "dpad_direction_right", "vgc_xg/dpad_config_custom_right.png", {1, 0})};
  return true;
}
